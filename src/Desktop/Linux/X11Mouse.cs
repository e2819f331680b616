using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// XInput tells a window of each press and release twice: from the mouse itself, and from the pointer that all mice share. A window manager may hold
/// the second event back until it has looked at the click; SDL then takes a short click for two. And where the pointer leaves in the middle of a
/// drag, SDL no longer listens for the release. So the events that mislead SDL are kept from it. Only if another window takes the focus in the middle
/// of a press can it still miss the release. It ignores the next press then, and that one is told from here.
/// It is needed with SDL 3.5.0, and can go once each press counts once without it on Xfce: also the one that brings the player back from another
/// window, and one after a drag that has ended outside the game's window.
/// </summary>
internal static unsafe class X11Mouse
{
    private const int LeaveNotify = 8, GenericEvent = 35, NormalMode = 0;
    private const int ButtonPress = 4, ButtonRelease = 5, RawButtonPress = 15;
    private const int LeftButton = 1 << 8;

    // The offsets of an event's fields on a 64-bit system, in 32-bit numbers.
    private const int Type = 0, GenericType = 9, Details = 12, CrossingMode = 20, CrossingButtons = 24;

    // The same for the details, which XInput's events point to.
    private const int Device = 12, Source = 13, Button = 14, X = 26, Y = 28;

    // False once SDL has heard of the last press and its release: the second event of it is kept from SDL. The server tells of each new press by a
    // raw event, before the two. Null before the first press.
    private static bool? isPressNew;

    public static bool IsHelpful(int* parts)
    {
        switch (parts[Type])
        {
            case LeaveNotify: return parts[CrossingMode] != NormalMode || (parts[CrossingButtons] & LeftButton) == 0;
            case GenericEvent when parts[GenericType] == RawButtonPress: isPressNew = true; break;
            // SDL ignores a press that comes before the window has the focus: then the second event is the one that counts.
            case GenericEvent when parts[GenericType] == ButtonRelease && isPressNew == true: isPressNew = SDL_GetMouseState(null, null) == 0; break;
            case GenericEvent when parts[GenericType] == ButtonPress:
                TellIfMissed(*(int**)(parts + Details));
                return isPressNew != false;
        }

        return true;
    }

    private static void TellIfMissed(int* press)
    {
        // Of the two events the mouse's own comes first: then the button cannot be held yet.
        var isFirst = press[Device] == press[Source] && press[Button] == (int)SDLButton.SDL_BUTTON_LEFT;
        if (!isFirst || (SDL_GetMouseState(null, null) & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) == 0) return;
        SDL_Event buttonDown = default;
        buttonDown.button.type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN;
        buttonDown.button.button = (byte)SDLButton.SDL_BUTTON_LEFT;
        (buttonDown.button.x, buttonDown.button.y) = ((float)*(double*)(press + X), (float)*(double*)(press + Y));
        SDL_PushEvent(&buttonDown);
    }
}
