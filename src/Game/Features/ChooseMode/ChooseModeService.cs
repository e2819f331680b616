namespace Pexil.Game;

public sealed class ChooseModeConfig
{
    /// <summary>The choice is offered at the start.</summary>
    public bool Enable;
}

public sealed class ChooseModeData : JsonDataAsset
{
    [NotStored] public ChooseModeConfig? Config = Json.ReadRemote<ChooseModeConfig>(RemotesData.GameplayConfigs.ChooseModeEnabled.DefaultValue);

    protected override object? ItemForJson
    {
        get => Config;
        set => Config = value as ChooseModeConfig;
    }
}

public sealed class ChooseModeRemoteConfigSetter : RemoteSetter<string>
{
    private ChooseModeData data = null!;

    [Inject]
    public void Construct(ChooseModeData data) => this.data = data;

    protected override string RemoteValue => RemotesData.GameplayConfigs.ChooseModeEnabled.Value;
    protected override string DefaultValue => RemotesData.GameplayConfigs.ChooseModeEnabled.DefaultValue;

    protected override void SetupFromRemotes(string value) =>
        data.Config = Json.ReadRemote<ChooseModeConfig>(value) ?? throw new FormatException("the document is empty");
}

/// <summary>Opens the choice of reading mode, and tells when it has closed.</summary>
public sealed class ChooseModeService(UIViewFactory uiViewFactory, ViewState viewState) : IInitializable
{
    public event EventHandler? OnOpen;
    public event EventHandler? OnClosed;

    public void Initialize() => viewState.AddViewClosedCallbackFor(ViewType.ChooseModeView, Close);

    public void OpenChooseMoveView(ViewSource source)
    {
        uiViewFactory.Open(ViewType.ChooseModeView, source, Close).Forget();
        OnOpen?.Invoke(this, EventArgs.Empty);
    }

    private void Close() => OnClosed?.Invoke(this, EventArgs.Empty);
}
