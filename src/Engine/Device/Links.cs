namespace Pexil.Engine;

/// <summary>The one way out of the game: opens pages, mails and the store's pages, and nothing else.</summary>
public static class Links
{
    private const string StoreScheme = "market";

    static Links() => Statics.Begin(() => (Opener, StorePage, NotOpened) = (null, "", null));

    /// <summary>An address that no program took.</summary>
    public static event Action<string>? NotOpened;

    /// <summary>Hands an address to the system; set by the window. True once a program has taken it.</summary>
    public static Func<string, Task<bool>>? Opener { get; set; }

    /// <summary>The page that stands for the store's own links, which a desktop has no program for.</summary>
    public static string StorePage { get; set; } = null!;

    /// <summary>True once it has opened. The system may take a moment to find that it has no program for that.</summary>
    public static async Task<bool> Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto" or StoreScheme))
        {
            Report.Warning("The link '{0}' does not open: it must begin with https:// or mailto:", address);
            return false;
        }

        if (uri.Scheme == StoreScheme && !(Uri.TryCreate(StorePage + uri.Query, UriKind.Absolute, out uri) && uri.Scheme is "https" or "http"))
        {
            Report.Warning("The store's link '{0}' does not open: its page '{1}' must begin with https://", address, StorePage);
            return false;
        }

        if (Opener is null) Report.Plain("Link: {0}", uri.AbsoluteUri);
        else if (await Opener(uri.AbsoluteUri)) return true;
        NotOpened?.Invoke(uri.AbsoluteUri);
        return false;
    }
}
