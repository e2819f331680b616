using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// The drawings as Skia's own picture files, beside the program. They are made when it is built: Svg.Skia, which reads SVG files, takes long to
/// start. One that is missing or cannot be opened, or is older or newer than its SVG file, is read from that.
/// </summary>
public static class ReadyDrawings
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "drawings");

    public static void Make()
    {
        Directory.CreateDirectory(Folder);
        Parallel.ForEach(Assets.Addresses("pictures"), address =>
        {
            if (Assets.File("pictures", address) is not { } file || Path.GetExtension(file) != ".svg") return;
            using var picture = Picture.Read(File.ReadAllText(file));
            var ready = PathOf(address);
            using (var data = picture.Serialize()) File.WriteAllBytes(ready, data.ToArray());
            File.SetLastWriteTimeUtc(ready, File.GetLastWriteTimeUtc(file));
        });
    }

    internal static SKPicture? Find(string address, string file)
    {
        var ready = PathOf(address);
        if (!File.Exists(ready) || File.GetLastWriteTimeUtc(ready) != File.GetLastWriteTimeUtc(file)) return null;
        using var data = SKData.Create(ready);
        return data is null ? null : SKPicture.Deserialize(data);
    }

    private static string PathOf(string address) => Path.Combine(Folder, Assets.FileName(address) + ".skp");
}
