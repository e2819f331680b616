namespace Pexil.Core;

/// <summary>Covers the whole view with a colour, slowly, and uncovers it again. While it covers anything, no touch passes.</summary>
public sealed class FadeService : Component
{
    private const string FadeObjectName = "FadeObject";
    private const float HalfSize = 6000, TouchSize = 10000;

    private static FadeService? instance;
    private static SceneObject? fadeObject;
    private static Material? material;

    static FadeService() => Statics.Begin(() => (instance, fadeObject, material) = (null, null, null));

    private static FadeService Instance
    {
        get
        {
            if (instance.IsLive()) return instance;
            var fader = new SceneObject("Fader");
            fader.SurviveScenes();
            return instance = fader.Add<FadeService>();
        }
    }

    public static void FadeIn(float time, Color color, Action? callback = null) => Fade(time, color, covers: true, callback);

    public static void FadeOut(float time, Color color, Action? callback = null) => Fade(time, color, covers: false, callback);

    public static void FadeInAndLoadLevel(float time, Color color, string sceneName) => FadeIn(time, color, () => Scenes.Load(sceneName));

    private static void Fade(float time, Color color, bool covers, Action? callback) => Run(time, color, covers, callback, Instance.WhileAlive).Forget();

    // The first step is made inside the call, so that no frame shows what is to be covered.
    private static async Task Run(float time, Color color, bool covers, Action? callback, CancellationToken life)
    {
        var start = Clock.Time;
        // What another call has begun to cover does not show again.
        var from = fadeObject.IsLive() ? material!.Color.A : 0;
        while (true)
        {
            var ratio = time <= 0 ? 2 : (Clock.Time - start) / time;
            var part = (float)Math.Clamp(ratio, 0, 1);
            Cover(color.WithAlpha(covers ? float.Lerp(from, color.A, part) : color.A * (1 - part)));
            if (ratio > 1) break;
            await Wait.EndOfFrame(life);
        }

        if (!covers) fadeObject?.Destroy();
        callback?.Invoke();
    }

    private static void Cover(Color color)
    {
        if (!fadeObject.IsLive()) Make();
        fadeObject!.Transform.Position = (Camera.Main?.Transform.Position ?? Vector3.Zero) + Vector3.UnitZ;
        material!.Color = color;
    }

    private static void Make()
    {
        fadeObject = new(FadeObjectName);
        material = new("SVG/Color") { Color = Color.Clear };
        var renderer = fadeObject.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        fadeObject.Add<MeshFilter>().Mesh = Mesh.Quad(new(-HalfSize, -HalfSize, 2 * HalfSize, 2 * HalfSize));
        fadeObject.Add<BoxCollider>().Size = new(TouchSize, TouchSize, 1);
    }
}

/// <summary>Uncovers a scene when it appears.</summary>
public sealed class FadeOutOnAwake : Component
{
    public float FadeTime = 1;
    public Color Color = Color.White;

    protected override void Wake() => FadeService.FadeOut(FadeTime, Color);
}
