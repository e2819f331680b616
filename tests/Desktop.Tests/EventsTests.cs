using SDL;
using static SDL.SDL_EventType;

namespace Pexil.Desktop.Tests;

public class EventsTests : GameTest
{
    /// <summary>No test's computer has a touch screen: this is what the system tells of one.</summary>
    [Theory]
    [InlineData(SDL_EVENT_FINGER_DOWN, SDL_EVENT_FINGER_MOTION, SDL_EVENT_FINGER_UP)]
    [InlineData(SDL_EVENT_PEN_DOWN, SDL_EVENT_PEN_MOTION, SDL_EVENT_PEN_UP)]
    public void A_finger_or_a_pen_is_followed_until_it_lifts(SDL_EventType down, SDL_EventType move, SDL_EventType up)
    {
        // The picture has a bar of 160 pixels on each side.
        var events = new Events { Size = new(1600, 720) };
        Assert.Equal((TouchPhase.Began, new(240, 360)), After(down, 400, 360));
        Assert.Equal((TouchPhase.Moved, new(640, 540)), After(move, 800, 180));
        Assert.Equal((TouchPhase.Ended, new(640, 540)), After(up, 800, 180));
        Frames();
        Assert.Equal(0, Touches.Count);

        (TouchPhase, Vector2) After(SDL_EventType type, float x, float y)
        {
            var e = new SDL_Event { type = (uint)type };
            if (down == SDL_EVENT_FINGER_DOWN) (e.tfinger.x, e.tfinger.y) = (x / 1600, y / 720);
            else if (type == SDL_EVENT_PEN_MOTION) (e.pmotion.x, e.pmotion.y) = (x, y);
            else (e.ptouch.x, e.ptouch.y) = (x, y);
            events.Take(e);
            Frames();
            return (Touches.All[0].Phase, Touches.All[0].Position);
        }
    }
}
