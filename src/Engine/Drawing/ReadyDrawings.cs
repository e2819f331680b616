namespace Pexil.Engine;

/// <summary>
/// All drawings as Skia's own pictures, whole and in parts, beside the program. They are made when it is built: Svg.Skia, which reads SVG files,
/// takes long to start, and 20 MB. One that is missing or cannot be used, or is older or newer than its SVG file, is read from that.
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
            // What somebody draws meanwhile is newer.
            var drawnAt = File.GetLastWriteTimeUtc(file);
            // A game that runs meanwhile meets the old one or the new one, each whole. Two builds at once have files of their own.
            var newFile = $"{PathOf(address)}.{Environment.ProcessId}";
            try
            {
                using (var to = new BinaryWriter(File.Create(newFile))) ReadyDrawing.Write(to, new SvgDrawing(address, () => File.OpenRead(file)));
                File.SetLastWriteTimeUtc(newFile, drawnAt);
                File.Move(newFile, PathOf(address), overwrite: true);
            }
            finally
            {
                File.Delete(newFile);
            }
        });
    }

    /// <summary>The prepared drawing if it can be used, otherwise the one in the SVG file.</summary>
    internal static IDrawing Find(string address, string file)
    {
        var preparedFile = PathOf(address);
        try
        {
            if (File.Exists(preparedFile) && File.GetLastWriteTimeUtc(preparedFile) == File.GetLastWriteTimeUtc(file)) return new ReadyDrawing(preparedFile, ReadFile);
        }
        catch (Exception e) when (Files.IsFileError(e) || e is InvalidDataException) { }

        return ReadFile();

        IDrawing ReadFile() => new SvgDrawing(address, () => File.OpenRead(file));
    }

    private static string PathOf(string address) => Path.Combine(Folder, Assets.FileName(address) + ".skp");
}
