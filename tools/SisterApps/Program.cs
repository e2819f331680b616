using System.Diagnostics;
using Newtonsoft.Json;
using Pexil.Desktop;
using Pexil.Engine;
using Pexil.Testing;

var words = new Words(args, $"""
    Plays the game with three made-up apps of the same maker, whose lists and packs lie on a server on this computer:

    dotnet run --project tools/SisterApps -- --scene PexilLobby

    What it saves goes to a folder that ends with it, or to the one that PEXIL_DATA names. All words go to the game.

    {Options.Text}
    """);
if (!Options.TryRead(args, out _, out var problem)) words.Refuse(problem);

var folder = Directory.CreateTempSubdirectory("pexil-sister-apps").FullName;
if (Environment.GetEnvironmentVariable("PEXIL_DATA") is null) Environment.SetEnvironmentVariable("PEXIL_DATA", Path.Combine(folder, "data"));

using var apps = new SisterApps();
SisterApps.KeepLists();
// Only then is the disk waited for.
Stage.Pause(true);

// The shipped assets, with further remote values.
var assets = Path.Combine(folder, "assets");
var settings = Directory.CreateDirectory(Path.Combine(assets, "settings")).FullName;
foreach (var shipped in Directory.GetFileSystemEntries(Assets.Root).Concat(Directory.GetFileSystemEntries(Path.Combine(Assets.Root, "settings"))))
{
    var copy = Path.Combine(assets, Path.GetRelativePath(Assets.Root, shipped));
    if (File.Exists(shipped)) File.Copy(shipped, copy);
    else if (copy != settings) Directory.CreateSymbolicLink(copy, shipped);
}

File.WriteAllText(Path.Combine(settings, "RemoteDocument.json"), JsonConvert.SerializeObject(new { type = "RemoteDocumentSettings", Shipped = apps.RemoteValues }));

using var game = Process.Start(Path.Combine(AppContext.BaseDirectory, "Pexil"), ["--assets", assets, .. args]);
game.WaitForExit();
Directory.Delete(folder, recursive: true);
return game.ExitCode;
