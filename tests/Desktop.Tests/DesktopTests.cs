namespace Pexil.Desktop.Tests;

/// <summary>What families' desktops and graphics cards do to the window.</summary>
public class DesktopTests
{
    private const string Yellow = "#F0C020";

    // As after an update of the driver, before the computer has been restarted; and where the display server refuses to draw for programs.
    [Theory]
    [InlineData("LIBGL_DRIVERS_PATH=/nowhere")]
    [InlineData("LIBGL_ALWAYS_INDIRECT=1")]
    public void With_a_graphics_driver_that_fails_the_game_plays_without_the_card(string fault)
    {
        using var game = new RealGame("Corners", fault, "--driver");
        game.See(640, 400, Yellow);
        game.Terminate();
        Assert.Equal(0, game.Wait());
        // Newer drivers may be found all the same.
        Assert.Matches("^(Pexil draws without the graphics card: [^\n]+)?$", game.Errors);
    }
}
