using System.IO.Compression;

namespace Pexil.Testing;

/// <summary>ZIP files made on the spot, as packs and downloads are.</summary>
public static class Zipped
{
    public static byte[] Files(params IEnumerable<(string Name, string Text)> files)
    {
        var file = new MemoryStream();
        using (var zip = new ZipArchive(file, ZipArchiveMode.Create))
        {
            foreach (var (name, text) in files)
            {
                using var writer = new StreamWriter(zip.CreateEntry(name).Open());
                writer.Write(text);
            }
        }

        return file.ToArray();
    }
}
