namespace Pexil.Engine;

/// <summary>
/// Where the pointer is, and three buttons that no window presses: the left mouse button is a finger.
/// They follow the first finger while <see cref="FollowsTouches"/> is on.
/// </summary>
public static class Mouse
{
    private static readonly Pressed[] Buttons = new Pressed[3];
    private static float pendingWheel;

    static Mouse() => Statics.Begin(() =>
    {
        for (var i = 0; i < Buttons.Length; i++) Buttons[i] = new();
        Position = default;
        Wheel = pendingWheel = 0;
        FollowsTouches = false;
    });

    public static Vector2 Position { get; private set; }

    /// <summary>How far the wheel was turned since the last frame; away from the hand is up.</summary>
    public static float Wheel { get; private set; }

    public static bool FollowsTouches { get; set; }

    public static bool IsHeld(int button) => Find(button)?.IsHeld ?? false;
    public static bool WentDown(int button) => Find(button)?.WentDown ?? false;
    public static bool WentUp(int button) => Find(button)?.WentUp ?? false;

    public static void Move(Vector2 position) => Position = position;
    public static void Turn(float wheel) => pendingWheel += wheel;
    public static void Press(int button) => Find(button)?.Set(true);
    public static void Release(int button) => Find(button)?.Set(false);

    internal static void BeginFrame()
    {
        (Wheel, pendingWheel) = (pendingWheel, 0);
        if (FollowsTouches && Touches.Count > 0)
        {
            var touch = Touches.All[0];
            Position = touch.Position;
            Buttons[0].Set(touch.IsDown);
        }

        foreach (var button in Buttons) button.BeginFrame();
    }

    private static Pressed? Find(int button) => (uint)button < Buttons.Length ? Buttons[button] : null;
}
