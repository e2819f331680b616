using Pexil.Engine;

namespace Pexil.Testing;

/// <summary>A test over the real engine without a window: everything process-wide starts afresh, frames are stepped by hand.</summary>
public abstract class GameTest : IDisposable
{
    private string? assets;

    protected GameTest()
    {
        Statics.Reset();
        MainThread.Enter();
        TypeTable.Register(GetType().Assembly);
    }

    /// <summary>Steps frames of a sixtieth of a second.</summary>
    protected static void Frames(int count = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++) Stage.Step(seconds);
    }

    protected static void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds * 60 - 1e-6));

    /// <summary>Steps until something holds, and fails after so many game seconds.</summary>
    protected static void StepUntil(Func<bool> condition, double seconds = 10, string? what = null)
    {
        for (var left = seconds * 60; !condition(); left--)
        {
            Xunit.Assert.True(left > 0, $"{what ?? "the condition"} did not hold within {seconds} s");
            Frames();
        }
    }

    /// <summary>Writes a file into an asset folder of the test's own.</summary>
    protected void Asset(string path, string text)
    {
        if (assets is null) Assets.Root = assets = Directory.CreateTempSubdirectory("pexil-assets").FullName;
        var file = Path.Combine(assets, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    protected static Scene Load(string scene)
    {
        var load = Scenes.Load(scene);
        Frames();
        return load.Task.GetAwaiter().GetResult()!;
    }

    public virtual void Dispose()
    {
        if (assets is not null) Directory.Delete(assets, recursive: true);
        GC.SuppressFinalize(this);
    }
}
