namespace Pexil.Presentation;

// What objects hear of the pointer. A component reacts by having a handler of the message's name.
public sealed partial class InputMT
{
    /// <summary>A misspelt older name that is still sent.</summary>
    public const string HighlightChangeNameOld = "OnHightlightChange";
    public const string HighlightChangeName = "OnHighlightChange";
    public const string MouseEnterName = "OnMouseEnterMT";
    public const string MouseOverName = "OnMouseOverMT";
    public const string MouseExitName = "OnMouseExitMT";
    public const string MouseDownName = "OnMouseDownMT";
    public const string MouseDragName = "OnMouseDragMT";

    /// <summary>The click: released over the object that was pressed.</summary>
    public const string MouseUpAsButtonName = "OnMouseUpAsButtonMT";
    public const string MouseUpName = "OnMouseUpMT";
    public const string MouseNavigateLeftName = "OnMouseNavigateLeftMT";
    public const string MouseNavigateRightName = "OnMouseNavigateRightMT";
    public const string MouseNavigateDownName = "OnMouseNavigateDownMT";
    public const string MouseNavigateUpName = "OnMouseNavigateUpMT";

    /// <summary>What answers any of these can be touched.</summary>
    internal static readonly string[] Presses = [MouseDownName, MouseDragName, MouseUpAsButtonName, MouseUpName];

    // How far apart the two touches of a slow double click may be, in seconds and in heights of the picture. So far a finger slips, too.
    private const double DoubleClickSeconds = 0.7;
    private const float DoubleClickDistance = 0.05f;

    private static SceneObject? previousHitObject, dragObject;
    private static double lastPressTime, guardEnd;
    private static Vector3 lastPressPlace;
    private static bool isGateOpen;

    /// <summary>A window has come or gone: who has just touched the picture and touches the same place again does not mean what lies there now.</summary>
    public static void TellWindowChanged() => guardEnd = Clock.RealTime + DoubleClickSeconds;

    private static void OnViewMode(OrunAppUIViewMode mode)
    {
        isGateOpen = mode.HasFlag(OrunAppUIViewMode.ParentalGateView);
        TellWindowChanged();
    }

    private static void RefreshMouseEvents(SceneObject? hitObject)
    {
        hitObject = hitObject.Live();
        var left = previousHitObject.Live();
        if (hitObject != left)
        {
            MessageUtility.Send(left, MouseExitName);
            MessageUtility.Send(hitObject, MouseEnterName);
            MessageUtility.Broadcast(HighlightChangeNameOld, left, hitObject);
            MessageUtility.Broadcast(HighlightChangeName, left, hitObject);
        }

        previousHitObject = hitObject;
        if (hitObject.IsLive())
        {
            MessageUtility.Send(hitObject, MouseOverName);
            if (GetMouseButtonDown(false) && !IsRestOfDoubleClick())
            {
                dragObject = hitObject;
                MessageUtility.Send(hitObject, MouseDownName);
            }
        }

        dragObject = dragObject.Live();
        if (dragObject is not { } pressed) return;
        if (GetMouseButton(false) && !GetMouseButtonUp(false))
        {
            MessageUtility.Send(pressed, MouseDragName);
            return;
        }

        if (pressed == hitObject && !resetTracking) MessageUtility.Send(pressed, MouseUpAsButtonName);
        MessageUtility.Send(pressed, MouseUpName);
        dragObject = null;
    }

    // Small fingers slip while they press. What has room for that keeps them, unless a window has opened before it.
    private static bool HasOnlySlipped() => dragObject.Live()?.Get<Collider>() is { Room: > 0 } && IsAtLastPress && raycastUtility.Raycast(lastPressPlace.To2D()) == dragObject;

    private static bool IsAtLastPress => Vector3.Distance(currentMousePosition, lastPressPlace) < DoubleClickDistance * Screen.Height;

    private static bool IsRestOfDoubleClick()
    {
        var now = Clock.RealTime;
        var isRest = now < guardEnd && now - lastPressTime < DoubleClickSeconds && IsAtLastPress;
        (lastPressTime, lastPressPlace) = (now, currentMousePosition);
        if (!isRest) guardEnd = 0;
        // Children touch on and on: at the gate they must not get through by that, elsewhere they are to be answered soon.
        else if (isGateOpen) guardEnd = now + DoubleClickSeconds;
        return isRest;
    }

    // A remote control moves the pointer onto the selected button and presses it.
    private static void OnMenuInteraction(SceneObject? button, Bounds bounds, bool isPressed, bool isReleased)
    {
        mouseActivityDetected = false;
        currentMousePosition = new(bounds.Center.X, bounds.Center.Y, 0);
        if (isPressed && isReleased) mouseButtonStates[0].Click();
        else if (isPressed) mouseButtonStates[0].Press();
        else if (isReleased) mouseButtonStates[0].Unpress();
    }

    private static void OnMenuNavigation(SceneObject? button, int xDirection, int yDirection)
    {
        if (xDirection != 0) MessageUtility.Send(button, xDirection < 0 ? MouseNavigateLeftName : MouseNavigateRightName);
        if (yDirection != 0) MessageUtility.Send(button, yDirection < 0 ? MouseNavigateDownName : MouseNavigateUpName);
    }
}
