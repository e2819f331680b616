namespace Pexil.OlderScenes;

/// <summary>Fits its object to the interface language: when it wakes, and at each choice of a language.</summary>
public abstract class LanguageListener : Component
{
    /// <summary>Whether choices count too, or only the language at the beginning.</summary>
    protected virtual bool HearsOfChoices => true;

    public abstract void OnChangeLangUI(OrunAppUILang newLang);

    protected override void Wake()
    {
        OnChangeLangUI(Config.AppState.instance!.CurrentLang);
        if (HearsOfChoices) Messages.Subscribe(Config.AppState.LanguageKey, OnChangeLangUI);
    }

    protected override void Destroyed() => Messages.Unsubscribe(Config.AppState.LanguageKey, OnChangeLangUI);
}

/// <summary>One object for each language.</summary>
public sealed class ObjectLangSwitcherSettings : Component
{
    public Dictionary<OrunAppUILang, SceneObject> langObjects = [];
}

/// <summary>Offers the other languages: it shows the objects of all but the present one.</summary>
public sealed class ObjLangSwitcher_Fixed : LanguageListener
{
    private OrunAppUILang _curentLang = OrunAppUILang.none;

    public ObjectLangSwitcherSettings? settings;

    public override void OnChangeLangUI(OrunAppUILang newLang)
    {
        if (settings is null || newLang == _curentLang) return;
        _curentLang = settings.langObjects.ContainsKey(newLang) ? newLang : AppSettings.instance.ui.DefaultLang;
        foreach (var (lang, o) in settings.langObjects)
            if (o.IsLive()) o.IsOn = lang != _curentLang;
    }
}

/// <summary>Holds the line in which the chosen language is written. A choice in the list leaves it as it is.</summary>
public sealed class ObjLangSwitcher_TextLine : Component
{
    private TextRenderer? _selectedLang;

    public SceneObject? preset;
    public ObjectLangSwitcherSettings? langObjects;

    protected override void Wake()
    {
        _selectedLang = preset?.Get<TextRenderer>();
        Messages.Subscribe(Settings_LangViewBehavior.SwitchedMessage, OnLangSwitched);
    }

    protected override void Destroyed() => Messages.Unsubscribe(Settings_LangViewBehavior.SwitchedMessage, OnLangSwitched);

    private void OnLangSwitched(OrunAppUILang newLang) { }
}

/// <summary>Looks one way in the languages that it knows, and another way in the rest.</summary>
public abstract class SupportedLanguageSetter : LanguageListener
{
    public List<OrunAppUILang> supportedLangs = [OrunAppUILang.en, OrunAppUILang.de, OrunAppUILang.ru];

    public sealed override void OnChangeLangUI(OrunAppUILang newLang) => Apply(supportedLangs.Contains(newLang));

    protected abstract void Apply(bool isSupported);

    // To try both ways ------------------------------------------------------------------------------------------------

    public void goSup() => OnChangeLangUI(OrunAppUILang.en);
    public void goUnSup() => OnChangeLangUI(OrunAppUILang.it);
}

/// <summary>In an unknown language the object can be neither seen nor touched.</summary>
public sealed class Language_Enabled_Set : SupportedLanguageSetter
{
    protected override void Apply(bool isSupported)
    {
        if (Owner.Get<BoxCollider>() is { } collider) collider.IsEnabled = isSupported;
        if (Owner.Get<Renderer>() is { } renderer) renderer.IsEnabled = isSupported;
    }
}

public sealed class Language_PosObj_Set : SupportedLanguageSetter
{
    public Vector3 supportedLangPos, unsupportedLangPos;

    protected override void Apply(bool isSupported) => Transform.LocalPosition = isSupported ? supportedLangPos : unsupportedLangPos;
}

public sealed class Language_Mesh_Mat_Set : SupportedLanguageSetter
{
    public Material? supMat, unsupMat;
    public Mesh? supMesh, unsupMesh;

    protected override bool HearsOfChoices => false;

    protected override void Apply(bool isSupported)
    {
        if (Owner.Get<Renderer>() is { } renderer) renderer.SharedMaterial = isSupported ? supMat : unsupMat;
        if (Owner.Get<MeshFilter>() is { } filter) filter.Mesh = isSupported ? supMesh : unsupMesh;
    }
}

/// <summary>Tries a language on all active setters from its object down.</summary>
public sealed class Language_AllSetter : Component
{
    public void goSup() => ChangeForAll(true);
    public void goUnSup() => ChangeForAll(false);

    public void ChangeForAll(bool isSupported)
    {
        Change<Language_PosObj_Set>();
        Change<Language_Enabled_Set>();
        Change<Language_Mesh_Mat_Set>();

        void Change<T>() where T : SupportedLanguageSetter
        {
            foreach (var setter in Owner.GetAllBelow<T>())
                if (setter.Owner.IsActive) setter.OnChangeLangUI(isSupported ? OrunAppUILang.en : OrunAppUILang.it);
        }
    }
}

/// <summary>Of its children, which are named like languages, only the present one's is shown. Afterwards it leaves them alone, unless told to stay.</summary>
public sealed class RM_SwitchLangOnObject : Component
{
    private const string TextLanguageVariable = "Zestrel/AppLangForTextOnly";

    /// <summary>The language comes from the state machines' shared variable.</summary>
    public bool isTakeFromAppLangVariable;

    public bool dontDestroy;

    /// <summary>The child that is shown.</summary>
    public SceneObject? needLangObj { get; private set; }

    protected override void Enabled() => Switch();

    protected override void FirstFrame()
    {
        Switch();
        if (!dontDestroy) Destroy();
    }

    private void Switch()
    {
        var code = isTakeFromAppLangVariable ? Globals.Find(TextLanguageVariable)?.Value.To<string>() : Config.AppState.instance!.CurrentLangStr;
        var children = Transform.Children;
        if (children.FirstOrDefault(c => !c.IsDestroyed && c.Name.Equals(code, StringComparison.OrdinalIgnoreCase)) is not { } languageObject) return;
        foreach (var child in children) child.IsOn = false;
        languageObject.IsOn = true;
        needLangObj = languageObject;
    }
}

/// <summary>Tells the machine beside it that another language was chosen.</summary>
public sealed class Screen_OnChangeLangListener : Component
{
    protected override void Wake() => Config.AppState.instance!.AppLanguageChanged += SendLanguageChange;

    protected override void Destroyed()
    {
        if (Config.AppState.instance is { } state) state.AppLanguageChanged -= SendLanguageChange;
    }

    private void SendLanguageChange(LanguageChangedEventArgs change) => Machines.Send(Owner, "OnLangChange");
}
