namespace Pexil.Engine;

/// <summary>The one way out of the game: opens pages, mails and the store's pages, and nothing else.</summary>
public static class Links
{
    private const string StoreScheme = "market";

    static Links() => Statics.OnReset(() => (Opener, StorePage) = (null, ""));

    /// <summary>Hands an address to the system; set by the window. True if the system took it.</summary>
    public static Func<string, bool>? Opener { get; set; }

    /// <summary>The page that stands for the store's own links, which a desktop has no program for.</summary>
    public static string StorePage { get; set; } = "";

    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("https" or "http" or "mailto" or StoreScheme))
        {
            Report.Warning("The link '{0}' is not one that the game opens", address);
            return false;
        }

        if (uri.Scheme == StoreScheme)
        {
            if (StorePage == "")
            {
                Report.Warning("There is no page for the store's link '{0}'", address);
                return false;
            }

            uri = new(StorePage + uri.Query);
        }

        if (Opener is not null) return Opener(uri.AbsoluteUri);
        Report.Plain("Link: {0}", uri.AbsoluteUri);
        return false;
    }
}
