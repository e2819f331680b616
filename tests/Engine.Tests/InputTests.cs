namespace Pexil.Engine.Tests;

public class InputTests : GameTest
{
    /// <summary>The fingers of the next frames, such as "0 Began 5".</summary>
    private static string Steps(int count)
    {
        var frames = new List<string>();
        for (var i = 0; i < count; i++)
        {
            Frames();
            var touches = Touches.All.ToArray();
            frames.Add(string.Join(", ", touches.Select(t => $"{t.Finger} {t.Phase} {t.Position.X}")));
        }

        return string.Join(" | ", frames);
    }

    private static Vector2 At(float x) => new(x, 0);

    [Fact]
    public void Taps_between_two_frames_come_one_after_the_other()
    {
        for (var i = 0; i < 2; i++)
        {
            Touches.Press(7, At(5));
            Touches.Move(7, At(6));
            Touches.Release(7);
        }

        Assert.Equal("0 Began 5 | 0 Ended 6 | 0 Began 5 | 0 Ended 6 | ", Steps(5));
    }

    [Fact]
    public void Fingers_move_rest_and_end_on_their_own()
    {
        Touches.Press(7, At(1));
        Touches.Press(9, At(2));
        Assert.Equal("0 Began 1, 1 Began 2", Steps(1));
        Touches.Move(9, At(3));
        Touches.Move(9, At(4));
        Touches.Press(9, At(8));
        Assert.Equal("0 Stationary 1, 1 Moved 4", Steps(1));
        Touches.Release(7, At(2));
        Assert.Equal("0 Ended 2, 1 Stationary 4 | 1 Stationary 4", Steps(2));
        Touches.Press(3, At(0));
        Assert.Equal("1 Stationary 4, 0 Began 0", Steps(1));
        // The window loses the focus, and hears of the lifted fingers later.
        Touches.CancelAll();
        Touches.Release(9);
        Assert.Equal("1 Cancelled 4, 0 Cancelled 0 | ", Steps(2));
    }

    [Fact]
    public void With_one_finger_allowed_others_are_not_there()
    {
        Touches.AllowsMany = false;
        Touches.Press(1, At(1));
        Touches.Press(2, At(2));
        Assert.Equal("0 Began 1", Steps(1));
        Touches.Release(1);
        Touches.Press(2, At(3));
        Touches.Release(2);
        Assert.Equal("0 Ended 1 | 0 Began 3 | 0 Ended 3 | ", Steps(4));
    }

    [Fact]
    public void Keys_give_axes_and_edges_until_somebody_takes_them()
    {
        Keys.Press(RemoteKey.Left);
        Keys.Press(RemoteKey.Submit);
        Keys.Release(RemoteKey.Submit);
        Frames();
        Assert.Equal((-1, 0, 0), (Keys.Axis("Horizontal"), Keys.Axis("Vertical"), Keys.Axis("Depth")));
        Assert.True(Keys.WentDown("Submit") && Keys.IsHeld("Submit") && Keys.AnyWentDown);
        Assert.False(Keys.IsHeld("Jump") || Keys.WentUp("Submit"));
        Frames();
        Assert.True(Keys.WentUp("Submit") && Keys.AnyHeld && !Keys.AnyWentDown);

        Keys.Press(RemoteKey.Back);
        Frames();
        Keys.Release(RemoteKey.Back);
        Frames();
        Assert.True(Keys.WentUp(RemoteKey.Back));
        Keys.Take();
        Assert.False(Keys.WentUp(RemoteKey.Back) || Keys.AnyHeld);
        Assert.Equal(0, Keys.Axis("Horizontal"));
        Frames();
        Assert.Equal(-1, Keys.Axis("Horizontal"));
    }

    [Fact]
    public void A_key_that_the_system_takes_back_is_let_go_by_nobody()
    {
        Keys.Press(RemoteKey.Back);
        Keys.Press((RemoteKey)900);
        Frames();
        Keys.CancelAll();
        Frames();
        Assert.False(Keys.AnyHeld || Keys.WentUp(RemoteKey.Back));
        // The real release comes late, or never; the next press counts, and so does one that was over before the focus went.
        Keys.Release(RemoteKey.Back);
        Frames();
        Assert.False(Keys.WentUp(RemoteKey.Back));
        Keys.Press(RemoteKey.Back);
        Keys.Release(RemoteKey.Back);
        Keys.CancelAll();
        Frames();
        Assert.True(Keys.WentDown(RemoteKey.Back));
        Frames();
        Assert.True(Keys.WentUp(RemoteKey.Back));
    }

    [Fact]
    public void The_mouse_has_buttons_only_when_it_follows_the_first_finger()
    {
        Touches.Press(0, At(4));
        Frames();
        Assert.False(Mouse.IsHeld(0));
        Mouse.FollowsTouches = true;
        Frames();
        Assert.True(Mouse.WentDown(0) && Mouse.Position == At(4));
        Touches.Release(0);
        Frames();
        Assert.True(Mouse.WentUp(0));
        Assert.False(Mouse.IsHeld(5) || Mouse.IsHeld(-1));
    }
}
