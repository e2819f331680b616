using System.IO.Compression;

namespace Pexil.Testing;

/// <summary>Packs and downloads made on the spot.</summary>
public static class Zipped
{
    /// <summary>A ZIP file, as packs are.</summary>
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

    /// <summary>A single content, as servers make it small for the way.</summary>
    public static byte[] Gzip(byte[] content)
    {
        var small = new MemoryStream();
        using (var zip = new GZipStream(small, CompressionLevel.Optimal)) zip.Write(content);
        return small.ToArray();
    }
}
