namespace Pexil.Config;

/// <summary>The maker's apps, by all their tags.</summary>
public sealed class AppsIdentifiersState : RemoteJsonConfig<AppsIdentifiersState>
{
    private const int Revision = 2;

    public static readonly string DocumentName = $"svc-dynamic-links/appsidentifiersstate-{Revision}";

    [Stored] private string _schemaVersion = "20180124";
    [Stored] private int _codeVersion = 0;
    [Stored] private AppIdentifierInfo[]? _identifiers = null;

    public string SchemaVersion => _schemaVersion;
    public override int FormatIteration => Revision;
    public override string LocalPrefsTopic => "ai";
    public override bool StoreDependent => false;
    protected override int? AppCount => _identifiers?.Length;

    public override int CodeVersion
    {
        get => _codeVersion;
        set => _codeVersion = value;
    }

    public IReadOnlyList<AppIdentifierInfo> Identifiers => _identifiers ?? [];

    /// <summary>
    /// The apps by their current tags (the last app counts if several have the same), and by each of their other tags that is still free.
    /// </summary>
    public IReadOnlyDictionary<string, AppIdentifierInfo> TagIdentifiers => field ??= ByTag();

    private Dictionary<string, AppIdentifierInfo> ByTag()
    {
        var map = new Dictionary<string, AppIdentifierInfo>();
        foreach (var app in Identifiers.Where(a => a?.Tag is { Length: > 0 }))
        {
            map[app.CurrentTag] = app;
            foreach (var alias in app.Aliases.Where(a => !map.ContainsKey(a))) map.Add(alias, app.With(alias));
        }

        return map;
    }
}
