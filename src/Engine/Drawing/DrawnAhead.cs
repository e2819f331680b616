using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// When much is new on the screen, as at a scene's start, all cores draw its images together: a first round only notes
/// what is missing.
/// </summary>
internal static class DrawnAhead
{
    private static readonly Dictionary<Texture, (float Scale, bool Alone)> Missing = [];
    private static bool isNoting;
    private static int treeVersion;

    static DrawnAhead() => Statics.Begin(() =>
    {
        Missing.Clear();
        isNoting = false;
        treeVersion = -1;
    });

    /// <summary>Objects have come since all cameras last drew: their images may be missing.</summary>
    public static bool IsDue => treeVersion != Stage.TreeVersion;

    public static void Begin() => isNoting = true;

    /// <summary>All cameras have drawn what is there now.</summary>
    public static void MarkUpToDate() => treeVersion = Stage.TreeVersion;

    /// <summary>True if the image will be there in the next round, and is not to be drawn now.</summary>
    public static bool Postpones(Texture texture, float scale, bool alone)
    {
        if (isNoting) Missing.TryAdd(texture, (scale, alone));
        return isNoting;
    }

    public static void End()
    {
        isNoting = false;
        // One alone is drawn when its turn comes.
        if (Missing.Count > 1)
        {
            var missing = Missing.ToArray();
            var drawn = new (Artwork Artwork, SKImage Image)?[missing.Length];
            Parallel.For(0, missing.Length, i =>
            {
                try
                {
                    var artwork = missing[i].Key as Artwork ?? ((Picture)missing[i].Key).Whole;
                    drawn[i] = (artwork, artwork.Rasterise(missing[i].Value.Scale, missing[i].Value.Alone));
                }
                catch (Exception)
                {
                    // It fails again when its turn comes, and is reported then.
                }
            });
            for (var i = 0; i < missing.Length; i++)
                if (drawn[i] is { } d) d.Artwork.Cache(d.Image, missing[i].Value.Scale, missing[i].Value.Alone).LastUse = Clock.FrameNumber;
        }

        Missing.Clear();
    }
}
