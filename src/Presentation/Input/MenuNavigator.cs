namespace Pexil.Presentation;

/// <summary>Lets a remote control walk through the active menu: its arrows move the selection, its keys press what is selected.</summary>
public sealed class MenuNavigator
{
    public const string HorizontalAxisName = "Horizontal", VerticalAxisName = "Vertical";
    public const string HorizontalLeftButtonName = "Horizontal:Left", HorizontalRightButtonName = "Horizontal:Right";
    public const string VerticalUpButtonName = "Vertical:Up", VerticalDownButtonName = "Vertical:Down";

    /// <summary>Seconds between two moves at the least.</summary>
    public const float MinNavigationDelay = 0.05f;

    private readonly List<InputMTMenu> menus = [];
    private readonly ButtonSearcher buttonSearcher = new();
    private InputMTMenu? lastMenu;
    private bool previousAnyKey;
    private int moveX, moveY, previousMoveX, previousMoveY;
    private float keyRepeatPeriod;
    private double lastNavigationTime;

    /// <summary>Asks to move the pointer to the middle of a box on the screen, and to press or release the button.</summary>
    public event Action<SceneObject?, Bounds, bool, bool>? OnInteraction;

    /// <summary>A move was made from an object, in these directions.</summary>
    public event Action<SceneObject?, int, int>? OnNavigation;

    /// <summary>A television tells only of keys that go down.</summary>
    public static bool AnyKey => SystemUtilitiesProxy.IsTV ? Keys.AnyWentDown : Keys.AnyHeld;

    /// <summary>From here on an axis counts as pushed.</summary>
    public static float AxisSignThreshold => SystemUtilitiesProxy.IsTV ? 1 : 0.1f;

    /// <summary>Right and up are 1.</summary>
    public static int GetAxisSign(string axis) => Keys.Axis(axis) is var value && Math.Abs(value) >= AxisSignThreshold ? Math.Sign(value) : 0;

    public void Initialize() => previousAnyKey = AnyKey;

    public void AddMenu(InputMTMenu menu)
    {
        if (!menus.Contains(menu)) menus.Add(menu);
    }

    public void RemoveMenu(InputMTMenu menu) => menus.Remove(menu);

    /// <summary>The active menu.</summary>
    public InputMTMenu? FindMenu()
    {
        // Of equal priorities the newest is on top.
        menus.SortInPlace(static menu => menu.Priority);
        while (menus.Count > 0 && menus[^1].IsDestroyed) menus.RemoveAt(menus.Count - 1);
        return menus.Count > 0 ? menus[^1] : null;
    }

    /// <summary>Once a frame. Without a change of the keys nothing is measured or searched.</summary>
    public void RefreshMenu(InputMTMenu? menu, SceneObject? dragObject)
    {
        (previousMoveX, previousMoveY) = (moveX, moveY);
        (moveX, moveY) = (GetAxisSign(HorizontalAxisName), GetAxisSign(VerticalAxisName));
        var pressX = moveX != 0 && moveX != previousMoveX;
        var pressY = moveY != 0 && moveY != previousMoveY;
        var (anyKey, before) = (AnyKey, previousAnyKey);
        previousAnyKey = anyKey;
        var isNew = menu != lastMenu;
        lastMenu = menu;
        if (!menu.IsLive()) return;
        if (isNew) menu.OnActivation();
        ProcessNavigationRepeat(menu, ref pressX, ref pressY);
        if (anyKey != before || pressX || pressY) ProcessKeys(menu, dragObject, pressX, pressY);
    }

    private void ProcessKeys(InputMTMenu menu, SceneObject? dragObject, bool pressX, bool pressY)
    {
        var (total, isInitialized) = (default(Bounds), false);
        menu.Process(button =>
        {
            if (button.Selectable) button.UpdateBounds(ref total, ref isInitialized);
            else CheckButton(menu, button, "");
        });
        if ((pressX || pressY) && isInitialized && !dragObject.IsLive()) NavigateMenu(menu, total, pressX, pressY);
        if (menu.Selected.IsLive()) CheckButton(menu, menu.Selected.Get<InputMTButton>(), menu.ButtonName);
    }

    // A held arrow moves at once, then after a while, then again and again.
    private void ProcessNavigationRepeat(InputMTMenu menu, ref bool pressX, ref bool pressY)
    {
        var now = Clock.RealTime;
        if (pressX || pressY)
        {
            if (now > lastNavigationTime + MinNavigationDelay) lastNavigationTime = now;
            else pressX = pressY = false;
        }

        var repeatTime = Math.Max(menu.RepeatTime, MinNavigationDelay);
        if (moveX == 0 && moveY == 0) keyRepeatPeriod = Math.Max(menu.RepeatDelay, repeatTime);
        else if (menu.RepeatTime > 0 && now > lastNavigationTime + keyRepeatPeriod)
        {
            (lastNavigationTime, keyRepeatPeriod) = (now, repeatTime);
            (pressX, pressY) = (moveX != 0, moveY != 0);
        }
    }

    // Moving -----------------------------------------------------------------------------------------------------------

    private void NavigateMenu(InputMTMenu menu, Bounds total, bool pressX, bool pressY)
    {
        var nextSelected = MoveSelection(menu, total, pressX, pressY);
        var previous = menu.Selected;
        OnNavigation?.Invoke(previous, pressX ? moveX : 0, pressY ? moveY : 0);
        // A listener may have selected something else.
        if (menu.Selected == previous)
        {
            if (previous.IsLive()) RemoteControl.Guides?.Invoke(previous, ref nextSelected);
            if (nextSelected.IsLive()) menu.Selected = nextSelected;
        }

        if (!menu.EmulateMouse || menu.Selected.Live() is not { } selected) return;
        var button = selected.Get<InputMTButton>();
        var clicks = button is { ReactToSelection: true };
        OnInteraction?.Invoke(selected, BoundsOf(selected, button), clicks, clicks);
    }

    private SceneObject? MoveSelection(InputMTMenu menu, Bounds total, bool pressX, bool pressY)
    {
        if (menu.FistItem.IsLive() && !menu.Selected.IsLive())
        {
            if (!menu.FirstImplicit) return menu.FistItem;
            menu.Selected = menu.FistItem;
        }

        var selected = menu.Selected.Live();
        var button = selected?.Get<InputMTButton>();
        if (button?.GetTransition(pressX ? moveX : 0, pressY ? moveY : 0).Live() is { IsActive: true } target) return target;
        var origin = selected is null ? total.Center : BoundsOf(selected, button).Center;
        return buttonSearcher.Find(menu, button, total, pressX, pressY, origin.To2D(), Vector2.Normalize(new(moveX, moveY)));
    }

    private static Bounds BoundsOf(SceneObject o, InputMTButton? button) => button?.bounds ?? InputMTButton.CalcBounds(o);

    // Pressing ---------------------------------------------------------------------------------------------------------

    private void CheckButton(InputMTMenu menu, InputMTButton? button, string defaultName)
    {
        if (button is null || !menu.EmulateMouse) return;
        if (!button.ReactToDefault) defaultName = "";
        if (IsButtonDown(defaultName) || IsButtonDown(button.ButtonName)) OnInteraction?.Invoke(button.Owner, button.bounds, true, false);
        if (IsButtonUp(defaultName) || IsButtonUp(button.ButtonName)) OnInteraction?.Invoke(button.Owner, button.bounds, false, true);
    }

    private bool IsButtonDown(string name) => name switch
    {
        "" => false,
        HorizontalLeftButtonName => moveX < 0 && previousMoveX >= 0,
        HorizontalRightButtonName => moveX > 0 && previousMoveX <= 0,
        VerticalUpButtonName => moveY > 0 && previousMoveY <= 0,
        VerticalDownButtonName => moveY < 0 && previousMoveY >= 0,
        _ => Keys.WentDown(name),
    };

    private bool IsButtonUp(string name) => name switch
    {
        "" => false,
        HorizontalLeftButtonName => previousMoveX < 0 && moveX >= 0,
        HorizontalRightButtonName => previousMoveX > 0 && moveX <= 0,
        VerticalUpButtonName => previousMoveY > 0 && moveY <= 0,
        VerticalDownButtonName => previousMoveY < 0 && moveY >= 0,
        _ => Keys.WentUp(name),
    };

    /// <summary>Finds the button that lies nearest ahead.</summary>
    private sealed class ButtonSearcher
    {
        private InputMTMenu menu = null!;
        private InputMTButton? selectedButton, bestButton;
        private Bounds totalBounds;
        private bool pressX, pressY;
        private Vector2 origin, direction;
        private int flipX, flipY;
        private float bestCost;

        public SceneObject? Find(InputMTMenu menu, InputMTButton? selectedButton, Bounds totalBounds, bool pressX, bool pressY, Vector2 origin, Vector2 direction)
        {
            (this.menu, this.selectedButton, this.totalBounds) = (menu, selectedButton, totalBounds);
            (this.pressX, this.pressY, this.origin, this.direction) = (pressX, pressY, origin, direction);
            (flipX, flipY) = (menu.LoopX ? 1 : 0, menu.LoopY ? 1 : 0);
            (bestButton, bestCost) = (null, float.PositiveInfinity);
            menu.Process(Search);
            return bestButton?.Owner;
        }

        private void Search(InputMTButton button)
        {
            if (!button.Selectable || !button.bounds_initialized || button.Owner == menu.Selected) return;
            if (!button.CanConnect(menu.Selected, pressX, pressY)) return;
            if (selectedButton is not null && !selectedButton.CanConnect(button.Owner, pressX, pressY)) return;
            // In a menu without ends each button stands once more beyond every edge.
            for (var i = -flipY; i <= flipY; i++)
                for (var j = -flipX; j <= flipX; j++) Process(button, (button.bounds.Center + totalBounds.Size * new Vector3(j, i, 0)).To2D());
        }

        private void Process(InputMTButton button, Vector2 point)
        {
            var offset = point - origin;
            var along = Vector2.Dot(offset, direction);
            if (along <= 0) return;
            var across = (offset - direction * along).Length();
            if (MathF.Atan2(across, along) > menu.AngleLimit * Maths.Radians) return;
            var cost = across + offset.Length();
            if (cost < bestCost) (bestButton, bestCost) = (button, cost);
        }
    }
}
