namespace Pexil.Desktop;

/// <summary>Where the picture lies in the window: as large as it fits, between 4:3 and 16:9, with bars around it. In pixels from the upper left.</summary>
public readonly record struct Frame(int X, int Y, int Width, int Height)
{
    public static Frame Fit(int width, int height)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        var w = Math.Min(width, (int)Math.Round(height * 16 / 9.0));
        var h = Math.Min(height, (int)Math.Round(width * 3 / 4.0));
        return new((width - w) / 2, (height - h) / 2, w, h);
    }

    /// <summary>A place in the window as the game measures it: from the picture's lower left corner.</summary>
    public Vector2 ToPicture(float x, float y) => new(x - X, Height - (y - Y));
}
