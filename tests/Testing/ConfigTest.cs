namespace Pexil.Testing;

/// <summary>The shipped settings over the test's own data.</summary>
public abstract class ConfigTest : GameTest
{
    protected ConfigTest()
    {
        Directory.CreateDirectory(DataFolder);
        Restart();
    }

    protected string Folder => DataFolder;

    /// <summary>The game ends and starts again on the same data.</summary>
    protected void Restart()
    {
        Prefs.Save();
        Statics.Reset();
        Device.Locales = ["en-US"];
        TypeTable.Register(typeof(AppState).Assembly);
    }

    /// <summary>The game's own settings in the test's folder, so that it can replace some.</summary>
    protected void CopySettings()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(Assets.Root, "settings"))) Asset($"settings/{Path.GetFileName(file)}", File.ReadAllText(file));
    }

    protected Context Start() => Context.StartProject(new Installer(bind => Install(bind.BindAppState().BindConfigurationSource().BindCloudServices().BindAnalytics()
        .BindAppConfig().BindAppSettings().BindPrjSettings().BindAppScene())));

    /// <summary>What a project above the settings adds to the run.</summary>
    protected virtual void Install(Bindings bind) { }
}
