namespace Pexil.Testing;

/// <summary>The shipped settings over a data folder of the test's own.</summary>
public abstract class ConfigTest : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("pexil-config").FullName;

    protected ConfigTest()
    {
        Device.DataFolder = folder;
        Restart();
    }

    protected string Folder => folder;

    /// <summary>The game ends and starts again on the same data.</summary>
    protected void Restart()
    {
        Prefs.Save();
        Statics.Reset();
        Device.DataFolder = folder;
        Device.Locales = ["en-US"];
        TypeTable.Register(typeof(AppState).Assembly);
    }

    /// <summary>The game's own settings in the test's folder, so that it can replace some.</summary>
    protected void CopySettings()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Assets.Root, "settings"))) Asset($"settings/{Path.GetFileName(file)}", File.ReadAllText(file));
    }

    protected Context Start() => Context.StartProject(new Installer(this));

    /// <summary>What a project above the settings adds to the run.</summary>
    protected virtual void Install(Bindings bind) { }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private sealed class Installer(ConfigTest test) : IInstaller
    {
        public void Install(Bindings bind) => test.Install(bind.BindAppState().BindConfigurationSource().BindCloudServices().BindAnalytics()
            .BindAppConfig().BindAppSettings().BindPrjSettings().BindAppScene());
    }
}
