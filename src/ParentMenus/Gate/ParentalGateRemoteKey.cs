namespace Pexil.ParentMenus;

public interface IParentalGateRemoteKey<out T>
{
    string KeyNameWithoutStore { get; }
    T DefaultValue { get; }
    T RemoteValue { get; }

    /// <summary>Who gave the remote value.</summary>
    Source RemoteValueSource { get; }

    void Refresh();
}

/// <summary>Where remote configuration keeps the gate's settings.</summary>
public sealed class ParentalGateRemoteKey(string defaultValue) : IParentalGateRemoteKey<string>
{
    public AnalyticsKey Key { get; } = new ZkvAnalyticsKey("sk", "parentalGate").SetStore();

    public string KeyNameWithoutStore => Key.ToStringWithoutStore();
    public string DefaultValue { get; } = defaultValue;
    public string RemoteValue { get; private set; } = defaultValue;
    public Source RemoteValueSource { get; private set; }

    public void Refresh()
    {
        RemoteValue = RemoteConfig.GetString(Key, out var source, DefaultValue);
        RemoteValueSource = source;
    }
}

/// <summary>Tells when remote values are there: now, if they are, and whenever another client has finished.</summary>
public sealed class RemotesServices
{
    private bool isRunning;

    public event Action? Updated;

    public void RunUpdates()
    {
        if (isRunning) return;
        isRunning = true;
        if (RemoteConfig.IsInitialized) OnRemoteUpdate();
        RemoteConfig.ClientInitialized += _ => OnRemoteUpdate();
    }

    private void OnRemoteUpdate() => Updated?.Invoke();
}
