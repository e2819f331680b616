namespace Pexil.Presentation.Tests;

/// <summary>The game's own files, for tests whose assets are elsewhere.</summary>
internal static class RealAssets
{
    public static string Sound(string name) => Path.Combine(Root, "sounds", name);

    public static string Root
    {
        get
        {
            for (var folder = AppContext.BaseDirectory; ; folder = Path.GetDirectoryName(folder)!)
                if (Path.Combine(folder, "assets") is var assets && Directory.Exists(assets)) return assets;
        }
    }
}
