using System.Globalization;
using System.Numerics;
using Pexil.Engine;
using SkiaSharp;

// Draws a scene, a template or a picture without a window:
// dotnet run --project tools/Look -- NAME out.png [--seconds N] [--size 1280x720]
var words = args.ToList();
var seconds = double.Parse(Option("--seconds") ?? "0.1", CultureInfo.InvariantCulture);
var size = (Option("--size") ?? "1280x720").Split('x');
if (words.Count != 2)
{
    Console.Error.WriteLine("Look NAME out.png [--seconds N] [--size 1280x720]: NAME is a scene, a template or a picture");
    return 1;
}

var (name, file) = (words[0], words[1]);
Screen.Resize(int.Parse(size[0]), int.Parse(size[1]));
// Nothing that a look does is remembered.
Device.DataFolder = Directory.CreateTempSubdirectory("pexil-look").FullName;
Pexil.Game.Launcher.Prepare();

using var bitmap = new SKBitmap(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
using var canvas = new SKCanvas(bitmap);

if (SceneFiles.Exists(name)) Scenes.Load(name);
else if (Assets.Find<SceneObject>(name) is { } template) Show(template.Copy());
else if (Assets.Find<Picture>(name) is { } picture)
{
    var o = new SceneObject(name);
    o.Add<PictureRenderer>().Picture = picture;
    Show(o);
}
else
{
    Console.Error.WriteLine($"There is no scene, template or picture '{name}'");
    return 1;
}

for (var frame = 0; frame <= seconds * 60; frame++) Stage.Step(1 / 60.0);
Painter.Draw(canvas);
using var output = File.Create(file);
bitmap.Encode(output, SKEncodedImageFormat.Png, 100);
Directory.Delete(Device.DataFolder, recursive: true);
return 0;

string? Option(string option)
{
    var at = words.IndexOf(option);
    if (at < 0 || at + 1 >= words.Count) return null;
    var value = words[at + 1];
    words.RemoveRange(at, 2);
    return value;
}

// Puts a camera before something that has none, so that all of it can be seen.
static void Show(SceneObject o)
{
    Bounds? all = null;
    foreach (var renderer in o.GetAllBelow<Renderer>()) all = all?.With(renderer.Bounds) ?? renderer.Bounds;
    var bounds = all ?? new Bounds(default, new(100));
    var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
    camera.Transform.Position = new(bounds.Center.X, bounds.Center.Y, bounds.Min.Z - 10000);
    camera.HalfHeight = 0.55f * Math.Max(1, Math.Max(bounds.Size.Y, bounds.Size.X / camera.Aspect));
    camera.Background = Color.Parse("#E8F5FF");
}
