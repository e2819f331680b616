namespace Pexil.Core;

public sealed class LocalizedObjectsList
{
    public List<SceneObject> Value = [];
}

public sealed class LocalizedObjectsMap : SerializableDictionaryBase<OrunAppUILang, LocalizedObjectsList>;

/// <summary>Shows the objects that belong to the interface language, and hides those of all others.</summary>
public sealed class LanguageBasedObjectSwitcher : Component
{
    [Inject] private readonly AppState appState = null!;

    /// <summary>The language whose objects show if the current one has none.</summary>
    public OrunAppUILang DefaultLanguage;

    public LocalizedObjectsMap LocalizedObjects = [];

    protected override void Wake() => appState.AppLanguageChanged += Apply;

    protected override void FirstFrame() => Apply(appState.CurrentLang);

    protected override void Destroyed() => appState.AppLanguageChanged -= Apply;

    public void Apply(OrunAppUILang language)
    {
        foreach (var (other, objects) in LocalizedObjects)
            if (other != language) Switch(objects, on: false);
        if (LocalizedObjects.TryGetValue(language, out var shownObjects) || LocalizedObjects.TryGetValue(DefaultLanguage, out shownObjects)) Switch(shownObjects, on: true);
    }

    public void ShowAll()
    {
        foreach (var objects in LocalizedObjects.Values) Switch(objects, on: true);
    }

    private void Apply(LanguageChangedEventArgs args) => Apply(args.CurrentLanguage);

    private static void Switch(LocalizedObjectsList objects, bool on)
    {
        foreach (var o in objects.Value) o.IsOn = on;
    }
}
