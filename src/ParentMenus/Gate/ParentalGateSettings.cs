namespace Pexil.ParentMenus;

public interface IParentalGateSettings
{
    /// <summary>Changes what a place asks of a grown-up. Fails if the built-in settings have no entry for that place.</summary>
    void SetDefaultLogic(string source, ParentalGateLogic logic);
}

public interface IParentalGateDebugSettings : IParentalGateSettings
{
    ParentalGateRemoteSettingsModel DefaultValue { get; }
    IParentalGateRemoteKey<string> RemoteKey { get; }
    ParentalGateRemoteSettingsModel? RemoteValue { get; }
    ParentalGateLogic GetFallbackLogic();
    string GetFallbackDesign();
}

/// <summary>What each place asks of a grown-up, and with which dialog. The built-in values hold where the remote document says nothing.</summary>
public sealed class ParentalGateSettings : IParentalGateDebugSettings
{
    public const ParentalGateLogic FallbackLogic = ParentalGateLogic.Sum;
    public const string FallbackDesign = "";

    private const int LeastSumMaxValue = 3;

    private static readonly ILog Log = LogFactory.CreateFor<ParentalGateSettings>(LogConstants.MainLog);

    public ParentalGateSettings()
    {
        var updates = new RemotesServices();
        updates.Updated += ReceiveUpdateFromRemotesServices;
        updates.RunUpdates();
    }

    public ParentalGateRemoteSettingsModel DefaultValue { get; } = new(
        new()
        {
            [nameof(ParentalGateSource.Default)] = new() { Type = ParentalGateLogic.Sum },
            [nameof(ParentalGateSource.Purchase)] = new() { Type = ParentalGateLogic.Age },
        },
        [], maxCount: 2, sumMaxValue: 10);

    public IParentalGateRemoteKey<string> RemoteKey { get; } = new ParentalGateRemoteKey("");

    public ParentalGateRemoteSettingsModel? RemoteValue { get; set; }

    public ParentalGateLogic GetLogic(ParentalGateSource source) => GetLogic(source.ToString());

    public ParentalGateLogic GetLogic(string source) => GetLogicWithFallback(source, RemoteValue?.SourceType) is var remote and not ParentalGateLogic.None
        ? remote
        : GetLogicWithFallback(source, DefaultValue.SourceType);

    public string GetDesign(ParentalGateLogic logic) =>
        (RemoteValue?.MenuType?.GetValueOrDefault(logic)).Or(DefaultValue.MenuType!.GetValueOrDefault(logic, ""));

    public bool GetFullscreen(ParentalGateSource source) => GetFullscreen(source.ToString());

    /// <summary>Only the remote document can ask for it.</summary>
    public bool GetFullscreen(string source) => Find(source, RemoteValue?.SourceType)?.Fullscreen ?? false;

    public int GetMaxCount() => RemoteValue?.MaxCount is > 0 and var remote ? remote : DefaultValue.MaxCount!.Value;

    public int GetSumMaxValue() => RemoteValue?.SumMaxValue is >= LeastSumMaxValue and var remote ? remote : DefaultValue.SumMaxValue!.Value;

    public ParentalGateLogic GetFallbackLogic() => FallbackLogic;

    public string GetFallbackDesign() => FallbackDesign;

    public void SetDefaultLogic(string source, ParentalGateLogic logic) =>
        DefaultValue.SourceType![source] = new() { Type = logic, Fullscreen = DefaultValue.SourceType[source].Fullscreen };

    private static ParentalGateLogic GetLogicWithFallback(string source, Dictionary<string, ParentalGateSourceTypeModel>? map) =>
        Find(source, map)?.Type ?? ParentalGateLogic.None;

    private static ParentalGateSourceTypeModel? Find(string source, Dictionary<string, ParentalGateSourceTypeModel>? map) =>
        map?.GetValueOrDefault(source) ?? map?.GetValueOrDefault(nameof(ParentalGateSource.Default));

    private void ReceiveUpdateFromRemotesServices()
    {
        RemoteKey.Refresh();
        RemoteValue = ProcessValue(RemoteKey.RemoteValue) ?? RemoteValue;
    }

    private static ParentalGateRemoteSettingsModel? ProcessValue(string json)
    {
        try
        {
            return Json.ReadRemote<ParentalGateRemoteSettingsModel>(json);
        }
        catch (Exception e)
        {
            Log.Error(e, "The gate's settings cannot be read: ");
            return null;
        }
    }
}
