using System.Diagnostics.CodeAnalysis;

namespace Pexil.ParentMenus;

public interface IParentalGate
{
    IParentalGateSettings Settings { get; }
    bool Show(ParentalGateShowArgs args);
}

/// <summary>Chooses the dialog for the place that asks, puts it before everything else, and tells how it ended.</summary>
public sealed class ParentalGateZ : IParentalGate
{
    public const string DialogTemplatePrefix = "UI/ParentalGateDialog";
    public const string BackgroundTemplatePrefix = "UI/ParentalGateBackground";
    public const string BackgroundFullscreenDesign = "header_white";
    public const string BackgroundNonFullscreenDesign = "simple_black";

    private static readonly ILog Log = LogFactory.CreateFor<ParentalGateZ>(LogConstants.MainLog);

    private readonly ParentalGateAppUICommunication appUICommunication = new();

    public ParentalGateSettings AllSettings { get; } = new();

    public IParentalGateSettings Settings => AllSettings;

    public bool Show(ParentalGateShowArgs args)
    {
        if (!appUICommunication.AllowDisplay) return false;
        if (!LoadTemplates(args.Source, out var dialogTemplate, out var backgroundTemplate, out var info)) return NotShown();

        var dialog = dialogTemplate.Copy();
        dialog.Transform.ResetToParent(args.ParentContainer.Live()?.Transform, default);
        var background = backgroundTemplate.Copy();
        background.Transform.ResetToParent(dialog.Transform, default);
        SetLayer(dialog.Transform, args.Layer);
        if (!InitializeUIView(dialog, background, args, info)) return NotShown();

        ParentalGateAnalytics.SendOpenEvent(args.Source, info.Logic, info.Design);
        appUICommunication.SendShowEvent(true);
        return true;
    }

    private bool NotShown()
    {
        appUICommunication.SendShowEvent(false);
        return false;
    }

    private bool LoadTemplates(
        string source, [NotNullWhen(true)] out SceneObject? dialog, [NotNullWhen(true)] out SceneObject? background, out LoadingInfo info)
    {
        background = Load($"{BackgroundTemplatePrefix}_{(AllSettings.GetFullscreen(source) ? BackgroundFullscreenDesign : BackgroundNonFullscreenDesign)}");
        dialog = null;
        info = default;
        foreach (var candidate in EnumerateLoadingInfos(source))
        {
            info = candidate;
            dialog = Load($"{DialogTemplatePrefix}_{candidate}");
            if (dialog is not null) break;
        }

        return dialog is not null && background is not null;
    }

    // Parts of the address may come from outside: the catalogue knows the address, or there is no template.
    private static SceneObject? Load(string path)
    {
        var template = Assets.Find<SceneObject>(path);
        if (template is null) Log.Error("failed to load: " + path);
        return template;
    }

    private IEnumerable<LoadingInfo> EnumerateLoadingInfos(string source)
    {
        var logic = AllSettings.GetLogic(source);
        var configured = new LoadingInfo(logic, AllSettings.GetDesign(logic));
        var fallback = new LoadingInfo(AllSettings.GetFallbackLogic(), AllSettings.GetFallbackDesign());
        // No remote control traces a line.
        if (configured.Logic != ParentalGateLogic.Swipe || !SystemUtilitiesProxy.IsTV) yield return configured;
        if (fallback != configured) yield return fallback;
    }

    private static void SetLayer(Transform transform, string layerName)
    {
        var layer = Layers.Number(layerName);
        if (layer >= 0) transform.RecursiveSetLayer(layer);
        else Log.Error("Layer '" + layerName + "' not found; parental gate UI will be created on the Default layer");
    }

    private bool InitializeUIView(SceneObject dialog, SceneObject background, ParentalGateShowArgs args, LoadingInfo info)
    {
        if (dialog.Get<ParentalGateUIView>() is not { } view)
        {
            Log.Error("failed to InitializeUIView: {0}, {1}, {2}", args.Source, info.Logic, info.Design);
            dialog.Destroy();
            return false;
        }

        view.Background = background.Get<FullscreenDialogBackground>();
        view.SetSource(args.Source);
        view.SetLogic(info.Logic);
        view.SetDesign(info.Design);
        view.SetSettings(AllSettings);
        view.SetCamera(args.Camera.Live() ?? Camera.Main);
        try
        {
            view.Initialize();
        }
        catch (Exception e)
        {
            // Half a dialog would cover the game for ever.
            Log.Error(e, $"The dialog {info} cannot begin: ");
            dialog.Destroy();
            return false;
        }

        view.Closed += (_, end) => ParentalGateAnalytics.SendCloseEvent(end.NumberOfAttempts, end.CloseAction, end.Answer?.ToString());
        view.Closed += (sender, end) => (end.CloseAction == ParentalGateCloseAction.Success ? args.Succeeded : args.Rejected)?.Invoke(sender, end);
        return true;
    }

    /// <summary>A dialog that may have a template.</summary>
    private readonly record struct LoadingInfo(ParentalGateLogic Logic, string Design)
    {
        public override string ToString() => (Design == "" ? $"{Logic}" : $"{Logic}_{Design}").ToLowerInvariant();
    }
}
