namespace Pexil.ParentMenus;

/// <summary>Remote settings of the question for the year of birth.</summary>
public sealed class AgeRequest
{
    public AgeRequestSettings Settings = new();
}

public sealed class AgeRequestSettings
{
    /// <summary>Nobody is asked.</summary>
    public bool Shutdown;

    /// <summary>There is a cross: the question may stay without an answer.</summary>
    public bool Exit;

    /// <summary>The question comes so often at most.</summary>
    public int MaxCount = 3;

    /// <summary>The age beside which the wheel begins.</summary>
    public int DefaultAge = 14;
}

public static class DateOfBirthRemotes
{
    public static AnalyticsKey AgeRequestKey { get; } = GetRemoteKey("AgeRequest", isTestStore: false);

    public static AnalyticsKey GetRemoteKey(string name, bool isTestStore)
    {
        var key = new ZkvAnalyticsKey("pu", name).SetStore();
        return isTestStore ? key.MarkAsTest() : key;
    }
}

public sealed class OpenAgeRequestEvent : IAnalyticsEvent
{
    public AnalyticsKey Key { get; } = new ZkvAnalyticsKey("pu", "openAgeRequest");

    public IDictionary<string, object?> ToDictionary() => new Dictionary<string, object?>();
}

public sealed class CloseAgeRequestEvent(int? age) : IAnalyticsEvent
{
    public AnalyticsKey Key { get; } = new ZkvAnalyticsKey("pu", "closeAgeRequest");

    public IDictionary<string, object?> ToDictionary() => new Dictionary<string, object?> { ["age"] = (object?)age ?? "" };
}

public sealed class DateOfBirthDialogFactory
{
    private const string TemplatePath = "UI/DateOfBirthDialog";

    private static readonly ILog Log = LogFactory.CreateFor<DateOfBirthDialogFactory>();

    /// <summary>Null without the template. If nobody is to be asked, the dialog closes in its first frame: listen to its OnClose at once.</summary>
    public DateOfBirthDialog? OpenDialog(string privacyPolicyUrl, Camera? camera, int? layer)
    {
        if (Assets.Find<SceneObject>(TemplatePath) is not { } template)
        {
            Log.Error("failed to load: " + TemplatePath);
            return null;
        }

        var view = template.Copy();
        view.Name = nameof(DateOfBirthDialog);
        if (layer is { } layerNumber) view.Transform.RecursiveSetLayer(layerNumber);
        var dialog = view.Need<DateOfBirthDialog>();
        (dialog.PrivacyPolicyUrl, dialog.Camera) = (privacyPolicyUrl, camera);
        return dialog;
    }
}

/// <summary>Binds the question for the year of birth.</summary>
public sealed class DateOfBirthInject(Bindings container)
{
    public DateOfBirthInject BindDateOfBirth()
    {
        container.New<DateOfBirthDialogFactory>();
        container.Configure(DateOfBirthRemotes.AgeRequestKey, new AgeRequest());
        return this;
    }
}

public static class DateOfBirthInjectExtension
{
    public static DateOfBirthInject DiDateOfBirth(this Bindings container) => new(container);
}
