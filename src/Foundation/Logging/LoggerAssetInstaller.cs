namespace Pexil.Foundation;

/// <summary>Settings that install the logging: entries below the level are dropped.</summary>
public sealed class LoggerAssetInstaller : DataAsset, IInstaller
{
    public LogLevel ReleaseFilterLogLevel = LogLevel.Info;

    public void Install(Bindings bind) => bind.DiLogger().BindReleaseFilter(ReleaseFilterLogLevel).InitLogger();
}
