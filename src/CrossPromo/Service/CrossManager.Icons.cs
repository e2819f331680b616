namespace Pexil.CrossPromo;

// The icons for the game, and what becomes of them.
public sealed partial class CrossManager
{
    /// <summary>A copy of each icon that is ready, in the order in which they should be shown. Never throws: the map must open in any case.</summary>
    public List<PromoIconCopy> GetIconCopiesForCurrentLanguage()
    {
        try
        {
            if (!AreIconsAllowed)
            {
                Log.Info("returning 0 icons {0}", IconsNotAllowedReason);
                return [];
            }

            var language = CurrentLanguage;
            List<PromoIconCopy> copies = [.. GetOriginalIconsForLanguage(language).Select(RequestIconCopy).OfType<PromoIconCopy>()];
            IconsReturned.Raise(Log);
            Log.Info(() => $"returning {copies.Count} icon(s) for {language} language." + AppList(copies.Select(c => c.appTag)));
            return copies;
        }
        catch (Exception e)
        {
            Log.Error(e, "There are no icons of other apps: ");
            return [];
        }
    }

    public int CountIconsForCurrentLanguage()
    {
        if (!AreIconsAllowed)
        {
            Log.Info("0 icon(s) are available {0}", IconsNotAllowedReason);
            return 0;
        }

        var language = CurrentLanguage;
        var originals = iconOriginals = GetOriginalIconsForLanguage(language);
        IconsReturned.Raise(Log);
        Log.Info(() => $"{originals.Count} icon(s) for {language} language are available." + AppList(originals.Select(o => o.appTag)));
        return originals.Count;
    }

    /// <summary>One of those that <see cref="CountIconsForCurrentLanguage"/> has counted.</summary>
    public PromoIconCopy? GetIconCopyByIndex(int index)
    {
        if (index < 0) Log.Error("request icon #{0}: wrong index!", index);
        else if (iconOriginals is null) Log.Info("request icon #{0}: no icons available!", index);
        else if (!AreIconsAllowed) Log.Info("request icon #{0}: no icons available {1}", index, IconsNotAllowedReason);
        else if (index >= iconOriginals.Count) Log.Warning("request icon #{0}: can't get it, because there are {1} icons available.", index, iconOriginals.Count);
        else if (RequestIconCopy(iconOriginals[index]) is not { } copy) Log.Warning("request icon #{0}: icon is unavailable.", index);
        else
        {
            Log.Info("request icon #{0}: successful delivery! App = {1}.", index, copy.appTag);
            return copy;
        }

        return null;
    }

    public static void EnableMultipleIconCopies(bool value) => PromoIconOriginal.enableMultipleCopies = value;

    /// <param name="markAsUnused">What is in other languages will be unloaded, too.</param>
    public void RemoveAllActiveIcons(bool markAsUnused)
    {
        Log.Info("removing all active icons by request");
        foreach (var original in LoadedIcons())
        {
            if (original.IsActive) original.DestroyAllCopies();
            if (markAsUnused && original.language != CurrentLanguage) original.MarkAsUnused();
        }
    }

    private List<PromoIconOriginal> GetOriginalIconsForLanguage(OrunAppUILang language)
    {
        var apps = bundleInfosForIcons = StateProvider.CurrentState.CurrentBundles;
        Log.Info(() => $"{apps.Count} app(s) for {language} language are available." + Lines(apps.Select(a => a.AppTag)));
        SetBundleInfos(language, apps, startDownloading: false);
        // One that still prepares itself has neither its size nor its button.
        return [.. LoadedIcons(language).Where(o => o.IsReady).Take(GetPlacesCountForCurrentLanguage(int.MaxValue))];
    }

    private static string AppList(IEnumerable<string> tags) => Lines(tags) is { Length: > 0 } lines ? " Here is the list of available apps: " + lines : "";

    private static string Lines(IEnumerable<string> tags) => string.Concat(tags.Select(t => "\n     * " + t));

    private PromoIconCopy? RequestIconCopy(PromoIconOriginal original)
    {
        var copy = original.RequestCopy();
        if (copy?.Owner.GetBelow<OpenUIViewPromo>() is not { } button || !iconSubscriptions.Add(button)) return copy;
        button.Clicked += TellClicked;
        button.BannerOpened += TellOpened;
        button.BannerClosed += TellClosed;
        button.Destroyed += Forget;
        return copy;
    }

    private void Forget(object? sender, PromoItemEventArgs args)
    {
        if (sender is not OpenUIViewPromo button || !iconSubscriptions.Remove(button)) return;
        button.Clicked -= TellClicked;
        button.BannerOpened -= TellOpened;
        button.BannerClosed -= TellClosed;
        button.Destroyed -= Forget;
    }

    private void TellClicked(object? sender, PromoItemEventArgs args) => IconClicked.Invoke(this, args, Log);
    private void TellOpened(object? sender, PromoItemEventArgs args) => BannerOpened.Invoke(this, args, Log);
    private void TellClosed(object? sender, PromoItemEventArgs args) => BannerClosed.Invoke(this, args, Log);
}
