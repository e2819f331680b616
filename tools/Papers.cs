#:property PublishAot=false
using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using System.Xml.Linq;

// Writes what lies beside the game in a folder for families: a few words for parents in each language, and the licences of all that others
// have made. tools/publish starts it with the system's name, the build's notes on its libraries, and the folder.
var (system, notes, folder) = (args[0], args[1], args[2]);

var (kind, keys, data) = system.Split('-')[0] switch
{
    "win" => ("win", "Windows+R", "%LOCALAPPDATA%"),
    "osx" => ("osx", "⇧⌘G (Finder)", "~/Library/Application Support"),
    _ => ("linux", "Ctrl+L (Files, Dolphin, Nemo, Thunar)", "~/.local/share"),
};
// A line that begins with a system's name is for that one.
var words = File.ReadLines("tools/read-me-first.txt")
    .Where(l => l.StartsWith($"{kind}: ") || !Regex.IsMatch(l, "^(win|osx|linux): "))
    .Select(l => l.Replace($"{kind}: ", "").Replace("{keys}", keys).Replace("{data}", data));
Write("Read me first.txt", words);

var packages = Packages().OrderBy(p => p.Name, StringComparer.OrdinalIgnoreCase).ToList();
Write("Licences.txt", Licences());

foreach (var p in packages.Where(p => p is { Licence: "", Texts: [] }))
    Console.Error.WriteLine($"{p.Name} names no licence: ask its makers before you give the folder away.");

IEnumerable<Package> Packages()
{
    var places = Read("project.assets.json")["packageFolders"]!.AsObject().Select(p => p.Key).ToList();
    foreach (var (name, library) in Read($"release_{system}/Pexil.deps.json")["libraries"]!.AsObject())
    {
        if ((string)library!["type"]! == "project") continue;
        var path = name.Replace("runtimepack.", "").ToLowerInvariant();
        var place = places.Select(p => Path.Combine(p, path)).First(Directory.Exists);
        var metadata = XDocument.Load(Directory.GetFiles(place, "*.nuspec").Single()).Descendants().ToLookup(e => e.Name.LocalName);
        var licence = metadata["license"].FirstOrDefault();
        var isFile = (string?)licence?.Attribute("type") == "file";
        var texts = Directory.GetFiles(place)
            .Where(f => Regex.IsMatch(Path.GetFileName(f), "^(licen[sc]e|copying|notice|third-party)", RegexOptions.IgnoreCase));
        if (isFile) texts = texts.Union([Path.Combine(place, licence!.Value.Replace('\\', '/'))]);
        yield return new(
            $"{ReadMetadata("id")} {ReadMetadata("version")}",
            $"{ReadMetadata("authors")}. {ReadMetadata("copyright")}".TrimEnd(),
            isFile ? "see below" : $"{licence?.Value} {ReadMetadata("licenseUrl")}".Trim(),
            ReadMetadata("projectUrl"),
            [.. texts.Order().Select(f => File.ReadAllText(f).ReplaceLineEndings("\n").Trim())]);

        string? ReadMetadata(string element) => metadata[element].FirstOrDefault()?.Value;
    }

    JsonNode Read(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(notes, file)))!;
}

IEnumerable<string> Licences()
{
    yield return "Others have helped Pexil to speak and to draw. Here stand their names, and the terms on which their work may be passed on.";
    yield return "";
    yield return "";
    yield return "VOICES, spoken for this game with free programs";
    yield return "";
    foreach (var line in File.ReadLines("docs/pictures-and-sounds.md"))
    {
        if (Regex.Match(line, @"^\| (\w\w) \| (.+?) \| (.+?) \| .+? \| (.+?) \|$") is { Success: true, Groups: var cells })
            yield return $"{new CultureInfo(cells[1].Value).EnglishName}: {cells[2]}, {cells[3]}. Licence: {cells[4]}";
    }

    yield return "";
    yield return "";
    yield return "LIBRARIES";
    foreach (var p in packages)
    {
        yield return "";
        yield return p.Name;
        yield return $"  By {p.Makers}";
        if (p.Licence != "")
        {
            yield return $"  Licence: {p.Licence}";
            if (p.Texts is [] && packages.Find(o => o.Licence == p.Licence && o.Texts is not []) is { } other)
                yield return $"  Its words are those below for {other.Name}.";
        }

        yield return $"  {p.Address}";
        // The package tells only of its own part.
        if (p.Name.StartsWith("ppy.SDL3-CS")) yield return "  Within it: SDL, by Sam Lantinga and others. Licence: Zlib https://www.libsdl.org/license.php";
    }

    foreach (var text in packages.SelectMany(p => p.Texts.Select(t => (p.Name, Text: t))).GroupBy(t => t.Text, t => t.Name))
    {
        yield return "";
        yield return "";
        yield return new('=', 100);
        yield return string.Join(", ", text);
        yield return new('=', 100);
        yield return "";
        yield return text.Key;
    }
}

// Older editors on Windows need both signs at a line's end, and the mark at the beginning that tells umlauts.
void Write(string name, IEnumerable<string> lines) =>
    File.WriteAllText(Path.Combine(folder, name), string.Join('\n', [.. lines, ""]).ReplaceLineEndings(kind == "win" ? "\r\n" : "\n"), new UTF8Encoding(true));

internal sealed record Package(string Name, string Makers, string Licence, string? Address, string[] Texts);
