namespace Pexil.Presentation;

// Reading the pointer: which finger or mouse button moves it, and what that does to the three buttons.
public sealed partial class InputMT
{
    private const float DefaultPressure = 1, DefaultAltitude = MathF.PI / 2;

    private static MouseButtonState[] mouseButtonStates = null!;
    private static bool isTracking, resetTracking, mouseActivityDetected, isTakenBack;
    private static int trackingID, heldButtonsCount, previousHeldButtonsCount;
    private static Vector3 currentMousePosition;
    private static float defaultTouchPressure, defaultTouchAltitude, defaultTouchAzimuth;
    private static float currentTouchPressure, currentTouchAltitude, currentTouchAzimuth;

    private static void ResetPointer()
    {
        mouseButtonStates = [new("Left"), new("Right"), new("Middle")];
        isTracking = resetTracking = mouseActivityDetected = isTakenBack = false;
        trackingID = -1;
        heldButtonsCount = previousHeldButtonsCount = 0;
        currentMousePosition = default;
        (defaultTouchPressure, defaultTouchAltitude, defaultTouchAzimuth) = (DefaultPressure, DefaultAltitude, 0);
        UseDefaultForce();
        (trackingMode, switchingCondition) = (TrackingMode.Last, SwitchingCondition.OnCollider);
    }

    private static void RefreshMouseState()
    {
        Mouse.FollowsTouches = trackingMode == TrackingMode.Engine;
        resetTracking = mouseActivityDetected = isTakenBack = false;
        if (Device.IsDevelopment) EmulatePressureAndAngle();
        if (trackingMode == TrackingMode.Engine || Mouse.IsHeld(0) || Mouse.IsHeld(1) || Mouse.IsHeld(2)) ProcessMouse();
        else ProcessTouches(Touches.All);

        previousHeldButtonsCount = heldButtonsCount;
        heldButtonsCount = 0;
        foreach (var button in mouseButtonStates)
            if (button.IsHeld) heldButtonsCount++;
    }

    private static void ProcessMouse()
    {
        currentMousePosition = new(Mouse.Position, 0);
        mouseActivityDetected = true;
        for (var i = 0; i < mouseButtonStates.Length; i++) mouseButtonStates[i].Read(i);
        UseDefaultForce();
        StopTracking();
    }

    private static void ProcessTouches(ReadOnlySpan<Touch> touches)
    {
        if (touches.Length == 0) StopTracking();
        else if (!isTracking) StartTracking(touches);
        else if (trackingMode == TrackingMode.Last) TrackLastTouch(touches);

        if (isTracking && !resetTracking) TrackTouches(touches);
        if (!isTracking || resetTracking)
        {
            mouseButtonStates[0].Unpress();
            UseDefaultForce();
        }

        mouseButtonStates[1].Unpress();
        mouseButtonStates[2].Unpress();
    }

    private static void StartTracking(ReadOnlySpan<Touch> touches)
    {
        int newest = -1, pressing = -1, resting = -1;
        foreach (var touch in touches)
        {
            if (touch.Phase == TouchPhase.Began)
            {
                newest = touch.Finger;
                if (switchingCondition == SwitchingCondition.OnCollider && raycastUtility.Raycast(touch.Position) is { } o && !RaycastUtility.IsGround(o)) pressing = newest;
            }
            else if (touch.IsDown && resting < 0) resting = touch.Finger;
        }

        // Of fingers that come down together, such as a whole hand, one that presses nothing takes nothing from the others.
        if (pressing >= 0) newest = pressing;
        trackingID = trackingMode == TrackingMode.Any && resting >= 0 ? resting : newest;
        isTracking = trackingID >= 0;
    }

    // The frame of a takeover releases the button; the new finger presses it in the next one.
    private static void TrackLastTouch(ReadOnlySpan<Touch> touches)
    {
        if (switchingCondition == SwitchingCondition.NotWhileDrag && dragObject.IsLive()) return;
        foreach (var touch in touches)
        {
            if (touch.Phase != TouchPhase.Began) continue;
            if (switchingCondition == SwitchingCondition.OnCollider && raycastUtility.Raycast(touch.Position) is null) continue;
            trackingID = touch.Finger;
            resetTracking = true;
        }
    }

    private static void TrackTouches(ReadOnlySpan<Touch> touches)
    {
        foreach (var touch in touches)
        {
            if (touch.Finger != trackingID) continue;
            mouseActivityDetected = true;
            currentMousePosition = new(touch.Position, 0);
            if (touch.Kind == TouchKind.Stylus) (currentTouchPressure, currentTouchAltitude, currentTouchAzimuth) = touch.Force;
            else UseDefaultForce();
            if (touch.IsDown) continue;
            isTakenBack = touch.Phase == TouchPhase.Cancelled;
            StopTracking();
            break;
        }

        if (isTracking) mouseButtonStates[0].Press();
    }

    private static void StopTracking()
    {
        isTracking = false;
        trackingID = -1;
    }

    private static void UseDefaultForce() =>
        (currentTouchPressure, currentTouchAltitude, currentTouchAzimuth) = (defaultTouchPressure, defaultTouchAltitude, defaultTouchAzimuth);

    // Lets developers without a stylus try one: the wheel changes the pressure with Control, the angle with Shift.
    private static void EmulatePressureAndAngle()
    {
        var step = Mouse.Wheel * 0.1f;
        if (step == 0) return;
        if (Keys.IsHeld(RemoteKey.Control))
        {
            defaultTouchPressure = Math.Clamp(defaultTouchPressure + step, 0, 2);
            Report.Plain("touchPressure = {0}", defaultTouchPressure);
        }

        if (Keys.IsHeld(RemoteKey.Shift))
        {
            defaultTouchAltitude = Math.Clamp(defaultTouchAltitude + step, 0, DefaultAltitude);
            Report.Plain("touchAltitude = {0}", defaultTouchAltitude);
        }
    }
}
