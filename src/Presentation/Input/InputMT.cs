namespace Pexil.Presentation;

/// <summary>
/// One emulated mouse out of touches, mouse and stylus. The first who asks in a frame makes it take its step:
/// it reads the pointer, finds the object under it and sends that object named messages.
/// </summary>
[SceneSingleton(onlyActive: true, autoCreate: true, dontDestroyOnLoad: true)]
public sealed partial class InputMT : SceneSingleton<InputMT>
{
    private static RaycastUtility raycastUtility = null!;
    private static MenuNavigator menuNavigator = null!;
    private static int lastFrame;
    private static bool isInitialized;

    static InputMT() => Statics.Begin(() =>
    {
        (raycastUtility, menuNavigator, lastFrame) = (new(), new(), -1);
        isInitialized = isGateOpen = false;
        lastPressTime = guardEnd = 0;
        ResetPointer();
        previousHitObject = dragObject = null;
    });

    // Settings ------------------------------------------------------------------------------------------------------

    public enum TrackingMode
    {
        /// <summary>Touches become mouse input before they come here.</summary>
        Engine = 0,

        /// <summary>A finger that is already down may be taken.</summary>
        Any = 1,

        /// <summary>A new finger, until it lifts.</summary>
        First = 2,

        /// <summary>A new finger, until it lifts or a newer one takes over.</summary>
        Last = 3,
    }

    /// <summary>When a newer finger may take over.</summary>
    public enum SwitchingCondition { Always = 0, NotWhileDrag = 1, OnCollider = 2 }

    /// <summary>Which of a flat and a spatial hit counts.</summary>
    public enum RaycastPreference { Closest = 0, Collider2D = 1, Collider3D = 2 }

    public static TrackingMode trackingMode { get; set; }
    public static SwitchingCondition switchingCondition { get; set; }

    public static RaycastPreference raycastPreference
    {
        get => raycastUtility.Preference;
        set => raycastUtility.Preference = value;
    }

    /// <summary>When on, a pointer over the interface hits nothing behind it.</summary>
    public static bool IsCheckTouchOverUI
    {
        get => raycastUtility.CheckTouchOverUI;
        set => raycastUtility.CheckTouchOverUI = value;
    }

    // Queries -------------------------------------------------------------------------------------------------------

    /// <summary>The pointer in pixels, origin lower left.</summary>
    public static Vector3 mousePosition => UpToDate(ref currentMousePosition);

    /// <summary>Where the pointer stands in the world that a camera sees.</summary>
    public static Vector3 PointerIn(Camera camera, float distance = 0) => camera.ToWorld(mousePosition.To2D(), distance);

    public static float touchPressure => UpToDate(ref currentTouchPressure);
    public static float touchAltitude => UpToDate(ref currentTouchAltitude);
    public static float touchAzimuth => UpToDate(ref currentTouchAzimuth);

    public static bool GetMouseButton(int buttonIndex) => Button(buttonIndex) is { IsHeld: true };
    public static bool GetMouseButtonDown(int buttonIndex) => Button(buttonIndex) is { IsDown: true };
    public static bool GetMouseButtonUp(int buttonIndex) => Button(buttonIndex) is { IsUp: true };

    /// <summary>Any button is held.</summary>
    public static bool GetMouseButton(bool update = true)
    {
        if (update) Update();
        foreach (var button in mouseButtonStates)
            if (button.IsHeld) return true;
        return false;
    }

    /// <summary>A button went down, and none was held before.</summary>
    public static bool GetMouseButtonDown(bool update = true)
    {
        if (update) Update();
        if (previousHeldButtonsCount > 0) return false;
        foreach (var button in mouseButtonStates)
            if (button.IsDown) return true;
        return false;
    }

    /// <summary>A button went up, and none is held any more.</summary>
    public static bool GetMouseButtonUp(bool update = true)
    {
        if (update) Update();
        if (heldButtonsCount > 0) return false;
        foreach (var button in mouseButtonStates)
            if (button.IsUp) return true;
        return false;
    }

    [Obsolete("Use GetMouseButton(false) instead")]
    public static bool _GetMouseButton() => GetMouseButton(false);

    [Obsolete("Use GetMouseButtonDown(false) instead")]
    public static bool _GetMouseButtonDown() => GetMouseButtonDown(false);

    [Obsolete("Use GetMouseButtonUp(false) instead")]
    public static bool _GetMouseButtonUp() => GetMouseButtonUp(false);

    /// <summary>The object that was pressed and has not been released; writing it sends nothing by itself.</summary>
    public static SceneObject? DragObject
    {
        get => dragObject;
        set => dragObject = value;
    }

    /// <summary>Somebody is there: a finger is on the picture, or a key of a television's remote control is held.</summary>
    public static bool IsInUse => Touches.Count > 0 || SystemUtilitiesProxy.IsTV && Keys.AnyHeld;

    /// <summary>Somebody has just touched the picture, or pressed a key of a television's remote control.</summary>
    public static bool HasBegun => Touches.HasBegun || SystemUtilitiesProxy.IsTV && Keys.AnyWentDown;

    /// <summary>What a finger at this place of the picture would touch.</summary>
    public static SceneObject? ObjectAt(Vector2 place) => raycastUtility.Raycast(place);

    public static void AddMenu(InputMTMenu menu)
    {
        Update();
        menuNavigator.AddMenu(menu);
    }

    public static void RemoveMenu(InputMTMenu menu) => menuNavigator.RemoveMenu(menu);

    private static MouseButtonState? Button(int index)
    {
        Update();
        return (uint)index < (uint)mouseButtonStates.Length ? mouseButtonStates[index] : null;
    }

    private static T UpToDate<T>(ref T value)
    {
        Update();
        return value;
    }

    // The step ------------------------------------------------------------------------------------------------------

    /// <summary>Called once when the program starts: the tracker is made when the toolkit's state begins.</summary>
    public static void AddToInitialization() => AppState.InputMTInitialization += static () => _ = Instance;

    protected override void FirstFrame()
    {
        if (Instance != this) return;
        currentMousePosition = new(Screen.Width * 0.5f, Screen.Height * 0.5f, 0);
        menuNavigator.Initialize();
    }

    protected override void Early()
    {
        if (Instance == this) Refresh();
    }

    // Once the game ends there is no tracker, and the last values stand.
    private static void Update()
    {
        if (lastFrame != Clock.FrameNumber && Instance.IsLive()) Refresh();
    }

    private static void Refresh()
    {
        if (lastFrame == Clock.FrameNumber) return;
        // Marked first: handlers that run in this step ask again.
        lastFrame = Clock.FrameNumber;
        Initialize();
        RefreshMouseState();

        var menu = menuNavigator.FindMenu();
        menuNavigator.RefreshMenu(menu, dragObject);
        var hitObject = mouseActivityDetected ? PointedAt() : menu.IsLive() ? menu.Selected : previousHitObject;
        if (menu.IsLive()) menu.Selected = hitObject;
        RefreshMouseEvents(hitObject);
    }

    private static SceneObject? PointedAt()
    {
        // A finger that the system takes back has left the picture: it lets go of what it held, and clicks nothing.
        if (isTakenBack) return null;
        // Only who comes down may do so beside a thing: a swipe that begins and ends beside it is no press.
        var hit = raycastUtility.Raycast(currentMousePosition.To2D(), usesRoom: !dragObject.IsLive());
        return hit != dragObject && HasOnlySlipped() ? dragObject : hit;
    }

    private static void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        menuNavigator.OnInteraction += OnMenuInteraction;
        menuNavigator.OnNavigation += OnMenuNavigation;
        Messages.Subscribe(AppState.ViewModeMessage, OnViewMode);
    }
}
