using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Tells the game what fingers, mouse, pen and keys do. The left mouse button is a finger; the other buttons do nothing.</summary>
internal sealed class Events
{
    private const long MouseFinger = -1;
    private const long PenFinger = -2;

    private readonly Dictionary<SDL_PenAxis, float> pen = [];

    /// <summary>The window's pixel density.</summary>
    public float Density { get; set; } = 1;

    /// <summary>The window's size in pixels, since fingers are told in fractions of it.</summary>
    public Vector2 Size
    {
        get;
        set
        {
            field = value;
            Frame = Frame.Fit((int)value.X, (int)value.Y);
        }
    }

    /// <summary>Where the picture lies in the window.</summary>
    private Frame Frame { get; set; }

    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Touches.Press(MouseFinger, At(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Mouse.Move(At(e.motion.x, e.motion.y));
                Touches.Move(MouseFinger, At(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT && !IsMouseLost:
                Touches.Release(MouseFinger, At(e.button.x, e.button.y));
                break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: Touches.Press(Id(e), Finger(e)); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: Touches.Move(Id(e), Finger(e)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: Touches.Release(Id(e), Finger(e)); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: Touches.Cancel(Id(e)); break;

            case SDL_EventType.SDL_EVENT_PEN_DOWN: Touches.Press(PenFinger, At(e.ptouch.x, e.ptouch.y), TouchKind.Stylus, Force()); break;
            case SDL_EventType.SDL_EVENT_PEN_MOTION: Touches.Move(PenFinger, At(e.pmotion.x, e.pmotion.y), Force()); break;
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                pen[e.paxis.axis] = e.paxis.value;
                Touches.Move(PenFinger, At(e.paxis.x, e.paxis.y), Force());
                break;
            case SDL_EventType.SDL_EVENT_PEN_UP: Touches.Release(PenFinger, At(e.ptouch.x, e.ptouch.y)); break;
            // When the system cancels a pen's touch, the pen leaves without PEN_UP.
            case SDL_EventType.SDL_EVENT_PEN_PROXIMITY_OUT: Touches.Cancel(PenFinger); break;

            case SDL_EventType.SDL_EVENT_TEXT_INPUT: Typing.Type(e.text.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when Typing.IsWanted && e.key.key == SDL_Keycode.SDLK_BACKSPACE: Typing.Type(Typing.Back.ToString()); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !e.key.repeat: Keys.Press(KeyOf(e.key.key)); break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Mouse.Turn(e.wheel.y); break;
            case SDL_EventType.SDL_EVENT_KEY_UP when !IsFocusLost: Keys.Release(KeyOf(e.key.key)); break;

            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: LetGo(); break;
        }
    }

    /// <summary>Takes letters for as long as a text field wants them.</summary>
    public static unsafe void ListenForText(SDL_Window* window)
    {
        if (Typing.IsWanted == SDL_TextInputActive(window)) return;
        if (Typing.IsWanted) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    /// <summary>Cancels all touches and keys that are held, since the window has lost the focus.</summary>
    public static void LetGo()
    {
        Touches.CancelAll();
        Keys.CancelAll();
    }

    // When the window loses the focus, SDL releases all keys before it says so. The player may hold them still.
    private static bool IsFocusLost => SDL_HasEvent((uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);

    // On Wayland it does the same with the mouse, which leaves in that moment. A click just before counts.
    private static unsafe bool IsMouseLost
    {
        get
        {
            SDL_Event next;
            return IsFocusLost && SDL_PeepEvents(&next, 1, SDL_EventAction.SDL_PEEKEVENT, 0, uint.MaxValue) == 1
                && next.Type == SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE;
        }
    }

    private Vector2 At(float x, float y) => Frame.ToPicture(x * Density, y * Density);

    private Vector2 Finger(in SDL_Event e) => Frame.ToPicture(e.tfinger.x * Size.X, e.tfinger.y * Size.Y);

    private static long Id(in SDL_Event e) => (long)((ulong)e.tfinger.fingerID & long.MaxValue);

    private TouchForce Force()
    {
        var x = MathF.Tan(Tilt(SDL_PenAxis.SDL_PEN_AXIS_XTILT));
        var y = MathF.Tan(Tilt(SDL_PenAxis.SDL_PEN_AXIS_YTILT));
        var lean = MathF.Sqrt(x * x + y * y);
        return new(pen.GetValueOrDefault(SDL_PenAxis.SDL_PEN_AXIS_PRESSURE, 1), MathF.PI / 2 - MathF.Atan(lean), lean == 0 ? 0 : MathF.Atan2(y, x));

        float Tilt(SDL_PenAxis axis) => Math.Clamp(pen.GetValueOrDefault(axis), -89, 89) * Maths.Radians;
    }

    private static RemoteKey KeyOf(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_LEFT => RemoteKey.Left,
        SDL_Keycode.SDLK_RIGHT => RemoteKey.Right,
        SDL_Keycode.SDLK_UP => RemoteKey.Up,
        SDL_Keycode.SDLK_DOWN => RemoteKey.Down,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER or SDL_Keycode.SDLK_SELECT => RemoteKey.Submit,
        SDL_Keycode.SDLK_LCTRL => RemoteKey.Control,
        SDL_Keycode.SDLK_LSHIFT => RemoteKey.Shift,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => RemoteKey.Back,
        _ => (RemoteKey)(100 + (int)((uint)key & 0xFFFFFF)),
    };
}
