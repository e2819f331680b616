namespace Pexil.Config;

/// <summary>The place of each part in a key's text.</summary>
public enum KeyParameters { Mode, Module, Store, Topic, Action, Lang, Country }

/// <summary>
/// Names analytics events and remote values: its parts that are not empty, joined by "_". Back ends and stored entries know these texts.
/// </summary>
public class AnalyticsKey
{
    public const string DefaultStoreValue = "all";
    public const string EmptyParameterValue = "unknown";

    private static readonly int NumberOfParameters = Enum.GetValues<KeyParameters>().Length;

    protected AnalyticsKey() { }

    public AnalyticsKey(string? module, string? topic, string? action) : this(module, topic, action, DefaultStoreValue) { }

    public AnalyticsKey(string? module, string? topic, string? action, bool setStore)
        : this(module, topic, action, setStore ? GetStoreShortName(OrunAppStore.google) : DefaultStoreValue) { }

    public AnalyticsKey(string? module, string? topic, string? action, string? store)
    {
        Parameters = new string?[NumberOfParameters];
        Module = module.Or(EmptyParameterValue);
        Topic = topic.Or(EmptyParameterValue);
        Action = action.Or(EmptyParameterValue);
        Store = store.Or(EmptyParameterValue);
    }

    public AnalyticsKey(AnalyticsKey other) => Parameters = [.. other.Parameters];

    public string?[] Parameters { get; } = [];

    public string? Mode { get => this[KeyParameters.Mode]; set => this[KeyParameters.Mode] = value; }
    public string? Module { get => this[KeyParameters.Module]; set => this[KeyParameters.Module] = value; }
    public string? Store { get => this[KeyParameters.Store]; set => this[KeyParameters.Store] = value; }
    public string? Topic { get => this[KeyParameters.Topic]; set => this[KeyParameters.Topic] = value; }
    public string? Action { get => this[KeyParameters.Action]; set => this[KeyParameters.Action] = value; }
    public string? Lang { get => this[KeyParameters.Lang]; set => this[KeyParameters.Lang] = value; }
    public string? Country { get => this[KeyParameters.Country]; set => this[KeyParameters.Country] = value; }

    private string? this[KeyParameters part]
    {
        get => Parameters[(int)part];
        set => Parameters[(int)part] = value;
    }

    public virtual AnalyticsKey SetStore(OrunAppStore store)
    {
        Store = GetStoreShortName(store);
        return this;
    }

    public virtual AnalyticsKey SetStore() => SetStore(OrunAppStore.google);

    public virtual AnalyticsKey SetCountry(OrunAppCountryCode countryCode) => SetCountry(countryCode.ToString());

    public virtual AnalyticsKey SetCountry(string countryCode)
    {
        Country = countryCode;
        return this;
    }

    public virtual AnalyticsKey MarkAsExperimental()
    {
        Mode = "exp";
        return this;
    }

    public virtual AnalyticsKey MarkAsTest()
    {
        Mode = "test";
        return this;
    }

    public override string ToString() => string.Join('_', Parameters.Where(p => !string.IsNullOrEmpty(p)));

    /// <summary>The name under which remote configuration holds the value.</summary>
    public virtual string ToStringWithoutStore() =>
        string.Join('_', Parameters.Where((p, i) => i != (int)KeyParameters.Store && !string.IsNullOrEmpty(p)));

    public override bool Equals(object? obj) => obj is AnalyticsKey other && Parameters.SequenceEqual(other.Parameters);

    public override int GetHashCode() => ToString().GetHashCode(StringComparison.Ordinal);

    public static string Create(AnalyticsKey key) => key.ToString();

    public static string CreateCloud(AnalyticsKey key) => key.ToStringWithoutStore();

    /// <summary>The key of the right class; an empty store stands for none.</summary>
    public static AnalyticsKey Create((string? Module, string? Topic, string? Action, string? Store) parts) => parts switch
    {
        ("zkv", var topic, var action, "") => new ZkvAnalyticsKey(topic, action),
        ("zkv", var topic, var action, var store) => new ZkvAnalyticsKey(topic, action, store),
        ("app", var topic, var action, "") => new AppAnalyticsKey(topic, action),
        ("app", var topic, var action, var store) => new AppAnalyticsKey(topic, action, store),
        ("legacy", var text, _, _) => new LegacyAnalyticsKey(text ?? ""),
        (var module, var topic, var action, "") => new AnalyticsKey(module, topic, action),
        var (module, topic, action, store) => new AnalyticsKey(module, topic, action, store),
    };

    public static string GetStoreShortName(OrunAppStore store) => store switch
    {
        OrunAppStore.apple => "app",
        OrunAppStore.google => "goo",
        OrunAppStore.amazon => "ama",
        _ => DefaultStoreValue,
    };

    public static OrunAppStore AutoDetectStore(OrunAppStore store) => store == OrunAppStore.std ? OrunAppStore.google : store;
}

/// <summary>The toolkit's own keys.</summary>
public class ZkvAnalyticsKey : AnalyticsKey
{
    public ZkvAnalyticsKey(string? topic, string? action) : base("zkv", topic, action) { }
    public ZkvAnalyticsKey(string? topic, string? action, bool setStore) : base("zkv", topic, action, setStore) { }
    public ZkvAnalyticsKey(string? topic, string? action, string? store) : base("zkv", topic, action, store) { }
}

/// <summary>The game's keys.</summary>
public class AppAnalyticsKey : AnalyticsKey
{
    public AppAnalyticsKey(string? topic, string? action) : base("app", topic, action) { }
    public AppAnalyticsKey(string? topic, string? action, bool setStore) : base("app", topic, action, setStore) { }
    public AppAnalyticsKey(string? topic, string? action, string? store) : base("app", topic, action, store) { }
}

/// <summary>A fixed text of an older build, used as it stands.</summary>
public sealed class LegacyAnalyticsKey(string key) : AnalyticsKey
{
    public override string ToString() => key;
    public override string ToStringWithoutStore() => key;

    // Without parts only the text can tell two of them apart.
    public override bool Equals(object? obj) => obj is LegacyAnalyticsKey other && other.ToString() == key;
    public override int GetHashCode() => key.GetHashCode(StringComparison.Ordinal);

    public override AnalyticsKey SetStore(OrunAppStore store) => throw CannotChange();
    public override AnalyticsKey SetStore() => throw CannotChange();
    public override AnalyticsKey SetCountry(OrunAppCountryCode countryCode) => throw CannotChange();
    public override AnalyticsKey SetCountry(string countryCode) => throw CannotChange();
    public override AnalyticsKey MarkAsExperimental() => throw CannotChange();
    public override AnalyticsKey MarkAsTest() => throw CannotChange();

    private NotSupportedException CannotChange() => new($"The key '{key}' is a fixed text");
}

public static class AnalyticsKeyTexts
{
    /// <summary>Takes a key's text apart; what has no known shape becomes a legacy key of the whole text.</summary>
    public static (string Module, string Topic, string Action, string Store) AnalyticsKeyParts(this string text) =>
        text.Split('_', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [("zkv" or "app") and var module, var store, var topic, var action] => (module, topic, action, store),
            [("zkv" or "app") and var module, var topic, var action] => (module, topic, action, ""),
            _ => ("legacy", text, "", ""),
        };

    public static AnalyticsKey AsAnalyticsKey(this string text) => AnalyticsKey.Create(text.AnalyticsKeyParts());
}
