namespace Pexil.Desktop.Tests;

public class WindowTests
{
    private const string Blue = "#2060C0", Yellow = "#F0C020", Green = "#20A040", Black = "#000000";

    [Theory]
    [InlineData("--driver")]
    [InlineData("--plain")]
    public void The_picture_fills_the_window_and_follows_its_shape(string way)
    {
        using var game = new RealGame("Corners", way);
        // 1280 by 720, in the middle of a screen of 1280 by 800.
        game.See(640, 400, Yellow);
        game.See(640, 42, Green);
        game.See(2, 400, Blue);
        game.Do("search", "--name", "^Pexil$", "windowmove", 0, 0, "windowsize", 600, 700);
        game.See(300, 350, Yellow);
        game.See(300, 127, Green);
        game.See(300, 120, Black);
        game.See(2, 350, Blue);
        game.Terminate();
        Assert.Equal(0, game.Wait());
    }

    [Theory]
    [InlineData("--driver")]
    [InlineData("--plain")]
    public void A_window_that_grows_keeps_its_picture_beside_the_scenes_colour_until_there_is_a_larger_one(string way)
    {
        using var game = new RealGame("Corners", way);
        game.See(640, 400, Yellow);
        game.Do("search", "--name", "^Pexil$", "windowmove", 0, 0, "windowsize", 640, 360);
        game.See(320, 180, Yellow);
        game.IsFrozen = true;
        game.Do("search", "--name", "^Pexil$", "windowsize", 1280, 720);
        game.See(1000, 600, "#2060C0");
        Assert.Equal(Yellow, game.Colour(320, 180));
        game.IsFrozen = false;
        game.See(640, 360, Yellow);
    }

    /// <summary>The second value is what such a screen has for yellow.</summary>
    [Theory]
    [InlineData(16, "#EFBE21")]
    [InlineData(30, Yellow)]
    public void The_picture_has_its_colours_on_a_screen_with_fewer_or_more_of_them(int depth, string colour)
    {
        using var game = new RealGame("Corners", null, depth, "--plain");
        game.See(640, 400, colour);
    }

    [Fact]
    public void A_click_is_a_finger_that_lands_where_it_points()
    {
        using var game = new RealGame("Corners");
        game.See(640, 400, Yellow);
        game.Do("search", "--name", "^Pexil$", "windowmove", 20, 0, "windowsize", 600, 700);
        game.See(320, 350, Yellow);
        // Beside the yellow square, with the right button, then on it: only then does it go to its other place.
        game.Click(360, 350);
        game.Do("mousemove", 345, 375, "click", 3, "sleep", 0.5);
        game.See(320, 350, Yellow);
        game.Click(345, 375);
        game.See(320, 350, Blue);
        game.See(320 - 900 * 450 / 1536, 350, Yellow);
    }

    /// <summary>Whoever holds the left button or, at a television, Escape while the focus goes elsewhere has wished for nothing.</summary>
    [Theory]
    [InlineData("mouse", 1)]
    [InlineData("key", "Escape")]
    public void What_is_held_when_another_window_takes_the_focus_counts_only_the_next_time(string kind, object held)
    {
        using var game = new RealGame("Ground", "--tv");
        game.See(640, 400, Yellow);
        game.Do("search", "--name", "^Pexil$", "windowfocus", "mousemove", 640, 400, "sleep", 0.3, kind + "down", held, "sleep", 0.3);
        // To nobody, and below the window it is let go.
        game.Do("windowfocus", 0, "sleep", 0.3, "mousemove", 640, 790, kind + "up", held, "sleep", 0.5);
        Assert.Equal(Yellow, game.Colour(640, 400));
        // Nor is it meant for the game if it was pressed before; a key repeats after a while.
        game.Do(kind + "down", held, "search", "--name", "^Pexil$", "windowfocus", "mousemove", 640, 400, "sleep", 1, kind + "up", held, "sleep", 0.5);
        Assert.Equal(Yellow, game.Colour(640, 400));
        game.Do(kind + "down", held, "sleep", 0.1, kind + "up", held);
        game.See(640, 400, Blue);
    }

    [Fact]
    public void A_keyboard_writes_into_a_touched_field()
    {
        using var game = new RealGame("Form");
        game.See(640, 400, Yellow);
        game.Do("type", "go");
        game.Click(640, 166);
        game.See("the mark where letters go", () => game.Colour(640, 166) != Blue);
        game.Do("type", "--delay", 60, "gx");
        game.Do("key", "BackSpace", "sleep", 0.1, "type", "o");
        game.See(640, 400, Blue);
    }

    /// <summary>Without a sound device, and with one that goes on by itself.</summary>
    [Theory]
    [InlineData("none")]
    [InlineData("dummy")]
    public void The_game_rests_without_sound_while_its_window_is_hidden_or_a_page_is_read(string driver)
    {
        using var game = new RealGame("Page", "SDL_AUDIODRIVER=" + driver);
        game.See(640, 400, Yellow);
        game.See("sound", () => game.Heard > 0.1);
        game.Do("search", "--name", "^Pexil$", "windowunmap", "--sync");
        SeeRest();
        game.Do("search", "--name", "^Pexil$", "windowmap", "--sync", "windowfocus", "sleep", 0.3);
        SeePlay();
        game.See(640, 400, Yellow);

        game.Click(640, 400);
        game.See("the page", () => game.Pages.Length == 1);
        game.Do("windowfocus", 0);
        SeeRest();
        game.Do("search", "--name", "^Pexil$", "windowfocus");
        SeePlay();

        void SeeRest() => game.See("silence", () => !IsHeard());
        void SeePlay() => game.See("sound again", IsHeard);

        bool IsHeard()
        {
            var before = game.Heard;
            Thread.Sleep(200);
            return game.Heard > before;
        }
    }

    [Fact]
    public void A_line_says_that_a_page_has_not_opened()
    {
        using var game = new RealGame("Page");
        game.See(640, 400, Yellow);
        game.Click(640, 400);
        game.See("the page", () => game.Pages.Length == 1);
        Thread.Sleep(1000);
        game.See(400, 65, Blue);
        game.HasBrowser = false;
        game.Click(640, 400);
        game.See("the line", () => game.Colour(400, 65) != Blue);
        Assert.Equal(["https://pexil.example/", "https://pexil.example/"], game.Pages);
    }

    [Fact]
    public void Started_again_the_program_stays_one_game()
    {
        using var game = new RealGame("Corners");
        game.See(640, 400, Yellow);
        Assert.Equal(0, game.StartAgain());
        game.Terminate();
        Assert.Equal(0, game.Wait());
    }

    [Fact]
    public void The_program_ends_by_itself_after_the_given_time()
    {
        using var game = new RealGame("Corners", "--seconds", "1", "--fps");
        Assert.Equal(0, game.Wait());
        Assert.InRange(game.Heard, 0, 3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_is_saved_when_the_display_or_only_the_window_ends_before_the_game(bool onlyWindow)
    {
        using var game = new RealGame("Corners");
        game.See(640, 400, Yellow);
        // What the game saves only at its end.
        Assert.DoesNotContain("MetaTasksData", game.Saved);
        if (onlyWindow) game.Do("search", "--name", "^Pexil$", "windowclose");
        else game.EndScreen();
        Assert.Equal(0, game.Wait());
        Assert.Contains("MetaTasksData", game.Saved);
    }

    [Fact]
    public void What_cannot_be_saved_is_said_in_a_sentence_and_at_the_end()
    {
        using var game = new RealGame("Corners", "--data", "/proc/none", "--seconds", "2");
        Assert.Equal(3, game.Wait());
        Assert.Matches("^Nothing can be saved in /proc/none, but --data [^\n]*$", game.Errors);
    }

    [Fact]
    public void On_a_desktop_keys_fill_the_screen_and_end_the_game()
    {
        Assert.SkipUnless(RealGame.IsInstalled("openbox"), "This takes openbox");
        using var game = new RealGame("Corners", "--data", "/proc/none");
        game.See(640, 400, Yellow);
        game.BeginDesktop();
        SeeTitleBar();
        game.Do("search", "--name", "^Pexil$", "windowfocus", "--sync", "keydown", "F11");
        game.See(640, 3, Green);
        // A key that is held repeats after a while.
        for (var i = 0; i < 40; i++, Thread.Sleep(50)) Assert.Equal(Green, game.Colour(640, 3));
        game.Do("keyup", "F11", "key", "F11");
        SeeTitleBar();
        game.Do("key", "alt+F4");
        Assert.Equal(3, game.Wait());
        Assert.Contains("What your child has reached could not be kept.", game.Errors);

        void SeeTitleBar() => game.See("a title bar with the game's red picture", () => Convert.ToInt32(game.Colour(7, 49)[1..], 16) is var c && c >> 16 > (c & 255) + 60);
    }

    [Fact]
    public void A_full_disk_ends_the_recording_and_not_the_game()
    {
        using var game = new RealGame("Corners", "--record-sound", "/dev/full", "--seconds", "2");
        Assert.Equal(0, game.Wait());
        Assert.Matches("^No more sound is recorded: [^\n]*$", game.Errors);
    }

    [Fact]
    public void A_sound_server_that_hangs_or_ends_stops_nobody_from_playing()
    {
        Assert.SkipUnless(SoundServer.IsInstalled, "This takes PulseAudio");
        using var server = new SoundServer();
        server.Hang();
        using var game = new RealGame(null, server, "--scene", "PexilMiniGame");
        game.See("the round", () => game.Colour(20, 60) != Black);
        game.See("time that passes for sounds", () => game.Heard > 1);
        server.Renew();
        game.See("sound", () => server.IsHeard);
        server.Renew();
        game.See("sound again", () => server.IsHeard);
        server.Hang();
        game.Terminate();
        Assert.Equal(0, game.Wait());
    }

    [Fact]
    public void The_game_as_shipped_answers_with_picture_and_sound()
    {
        using var game = new RealGame();
        bool IsGreen(int x, int y) => Convert.ToInt32(game.Colour(x, y)[1..], 16) is var c && (c >> 8 & 255) > (c >> 16) + 40 && (c >> 8 & 255) > (c & 255) + 40;

        game.See("the logo's warm sky", () => game.Colour(20, 60) is ['#', >= 'E', _, .., < 'D', _]);
        game.See("its sound", () => game.Loudest() > 0.05);
        // A touch ends the film, though not in its first moments. Then a family chooses letters or syllables.
        game.See("the button that leads on", () =>
        {
            if (IsGreen(590, 661)) return true;
            game.Click(20, 60);
            Thread.Sleep(200);
            return false;
        });
        // Who touches on and on is not answered, and the next button comes soon.
        var (before, looks) = (game.Heard, 0);
        game.See("the button's answer", () =>
        {
            if (looks++ % 40 == 0) game.Click(640, 661);
            return !IsGreen(590, 661);
        });
        game.See("its sound", () => game.Loudest(before) > 0.01);
        game.Terminate();
        Assert.Equal(0, game.Wait());
        Assert.Equal("", game.Errors);
    }

    [Fact]
    public void A_round_needs_nothing_of_the_older_scenes()
    {
        using var game = new RealGame(null, "--scene", "PexilMiniGame");
        game.See("the round", () => game.Colour(20, 60) != Black);
        game.See("its letters", () => game.Heard > 4);
        Assert.DoesNotContain("OlderScenes", game.Loaded);
    }
}
