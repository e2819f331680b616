namespace Pexil.Core;

/// <summary>A remote value with its built-in default; read anew each time.</summary>
public abstract class RemoteEventData<T>(AnalyticsKey eventName, T defaultValue)
{
    public AnalyticsKey EventName => eventName;
    public T DefaultValue => defaultValue;
    public abstract T Value { get; }
    public override string ToString() => $"EventName {EventName} DefaultValue {DefaultValue}";
}

public sealed class RemoteEventBoolData(AnalyticsKey eventName, bool defaultValue) : RemoteEventData<bool>(eventName, defaultValue)
{
    public RemoteEventBoolData(string topic, string action, bool defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }
    public override bool Value => RemoteConfig.GetBool(EventName, DefaultValue);
}

public sealed class RemoteEventFloatData(AnalyticsKey eventName, float defaultValue) : RemoteEventData<float>(eventName, defaultValue)
{
    public RemoteEventFloatData(string topic, string action, float defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }
    public override float Value => RemoteConfig.GetFloat(EventName, DefaultValue);
}

public sealed class RemoteEventIntData(AnalyticsKey eventName, int defaultValue) : RemoteEventData<int>(eventName, defaultValue)
{
    public RemoteEventIntData(string topic, string action, int defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }
    public override int Value => RemoteConfig.GetInteger(EventName, DefaultValue);
}

public sealed class RemoteEventStringData(AnalyticsKey eventName, string defaultValue) : RemoteEventData<string>(eventName, defaultValue)
{
    public RemoteEventStringData(string topic, string action, string defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    /// <summary>One whose default is the document of that name under assets/texts/remote.</summary>
    public static RemoteEventStringData Document(string topic, string action)
    {
        var file = Assets.File("texts", $"remote/{action}") ?? throw new FileNotFoundException($"There is no text 'remote/{action}'");
        return new(new AppAnalyticsKey(topic, action, setStore: true), File.ReadAllText(file));
    }

    public override string Value => RemoteConfig.GetString(EventName, DefaultValue);
}

public sealed class RemoteSetterException(string message) : Exception(message);

/// <summary>Puts one remote value into the game's data, once remote configuration is ready.</summary>
public abstract class RemoteSetter<T> : Component
{
    protected abstract T RemoteValue { get; }
    protected abstract T DefaultValue { get; }
    protected abstract void SetupFromRemotes(T value);

    protected override void Wake()
    {
        if (RemoteConfig.IsInitialized) MainThread.Post(Apply);
        else RemoteConfig.Initialized += () => MainThread.Post(Apply);
    }

    private void Apply()
    {
        if (IsDestroyed) return;
        try
        {
            SetupFromRemotes(RemoteValue);
        }
        catch (Exception e)
        {
            SetupFromRemotes(DefaultValue);
            throw new RemoteSetterException($"Invalid remote config value of {GetType()} with throw of {e.Message}. Set to defaults.");
        }
    }
}
