using System.Numerics;
using Pexil.Engine;
using Pexil.Game;
using SkiaSharp;

var words = new Words(args, """
    Draws a scene, a template or a picture without a window:

    dotnet run --project tools/Look -- NAME out.png
      --seconds N       what it shows after N seconds (0.1)
      --moments N       N pictures of the time until then, side by side (1)
      --tap X,Y,T       touches the picture after T seconds at a place measured from its upper left; as often as you like
      --drag X,Y,T,X,Y  as above, and moves to the second place within half a second
      --key Right,T     a television, and a key of its remote control after T seconds: Left, Right, Up, Down, Submit or Back
      --size 1280x720
    """);
var seconds = words.Take("--seconds", float.Parse, 0.1f);
var moments = words.Take("--moments", int.Parse, 1);
var (width, height) = words.Size();
var fingers = new List<float[]>();
while ((words.Take("--tap", ReadGesture, null) ?? words.Take("--drag", ReadGesture, null)) is { } finger) fingers.Add(finger);
var keys = new List<(RemoteKey Key, int Frame)>();
while (words.Take("--key", Key, null) is { } key) keys.Add(key);
var (name, file) = (words.Next("NAME"), words.Next("out.png"));
words.End();

// What is saved on the way must not touch anybody's progress.
var data = Directory.CreateTempSubdirectory("pexil-look");
Environment.SetEnvironmentVariable("PEXIL_DATA", data.FullName);
Screen.Resize(width, height);
Device.IsTelevision = keys.Count > 0;
if (SceneFiles.Exists(name)) Launcher.Start(name);
else
{
    Launcher.Prepare();
    if (Assets.Find<SceneObject>(name) is { } template) Show(template.Copy());
    else if (Assets.Find<Picture>(name) is { } picture)
    {
        var o = new SceneObject(name);
        o.Add<PictureRenderer>().Picture = picture;
        Show(o);
    }
    else words.Refuse($"There is no scene, template or picture '{name}'.");
}

var columns = (int)Math.Ceiling(Math.Sqrt(moments));
var rows = (moments + columns - 1) / columns;
using var sheet = new SKBitmap(new SKImageInfo(Screen.Width * columns, Screen.Height * rows, SKColorType.Rgba8888, SKAlphaType.Premul));
using var canvas = new SKCanvas(sheet);
var frames = Math.Max((int)MathF.Round(seconds * 60), 1);
var pictureCount = 0;
for (var frame = 1; frame <= frames; frame++)
{
    for (var i = 0; i < fingers.Count; i++) Touch(i, fingers[i], frame / 60f);
    foreach (var (key, start) in keys)
    {
        if (frame == start) Keys.Press(key);
        if (frame == start + 4) Keys.Release(key);
    }

    Stage.Step(1 / 60.0);
    if (frame < frames * (pictureCount + 1f) / moments) continue;
    canvas.Save();
    canvas.Translate(pictureCount % columns * Screen.Width, pictureCount / columns * Screen.Height);
    Painter.Draw(canvas);
    canvas.Restore();
    pictureCount++;
}

using (var output = File.Create(file)) sheet.Encode(output, SKEncodedImageFormat.Png, 100);
Stage.Quit();
data.Delete(recursive: true);

static float[] ReadGesture(string text) => Array.ConvertAll(text.Split(','), float.Parse) is { Length: 3 or 5 } gesture ? gesture : throw new FormatException();

static (RemoteKey Key, int Frame)? Key(string text) => text.Split(',') is [var key, var time] ? (Enum.Parse<RemoteKey>(key), (int)(float.Parse(time) * 60)) : throw new FormatException();

static void Touch(int id, float[] gesture, float time)
{
    const float length = 0.5f;
    var from = new Vector2(gesture[0], Screen.Height - gesture[1]);
    var to = gesture.Length > 4 ? new Vector2(gesture[3], Screen.Height - gesture[4]) : from;
    var elapsed = time - gesture[2];
    var end = gesture.Length > 4 ? length : 0.1f;
    if (elapsed is >= 0 and < 1 / 60f) Touches.Press(id, from);
    else if (elapsed > 0 && elapsed <= end) Touches.Move(id, Vector2.Lerp(from, to, elapsed / end));
    else if (elapsed > end) Touches.Release(id, to);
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
