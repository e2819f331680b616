namespace Pexil.CrossPromo;

/// <summary>Whom a list is for.</summary>
public enum UserType { NotPaying = 0, PayingInOtherApps = 1, PayingInThisApp = 2 }

/// <summary>The lists of one kind of user, by language.</summary>
public sealed class UserTypeList
{
    [Stored] private UserType userType = UserType.NotPaying;
    [Stored] private List<PriorityListEntry?>? languages;

    public UserType UserType => userType;
    public int LongestList => languages?.Max(e => e?.Tags.Count) ?? 0;

    /// <summary>Only the language's own list: the standard one stands under <see cref="OrunAppUILang.none"/>.</summary>
    public PriorityListEntry? Find(OrunAppUILang language) => languages?.Find(e => e?.Language == language);

    public void Add(PriorityListEntry entry) => (languages ??= []).Add(entry);
}

/// <summary>The apps for one language, the most wanted first.</summary>
public sealed class PriorityListEntry
{
    [Stored] private OrunAppUILang language;
    [Stored] private List<TagInfo>? tags;

    public PriorityListEntry() { }

    public PriorityListEntry(OrunAppUILang language, IEnumerable<TagInfo> tags) => (this.language, this.tags) = (language, [.. tags]);

    public OrunAppUILang Language => language;

    public List<TagInfo> Tags
    {
        get
        {
            tags ??= [];
            // A document may have holes.
            tags.RemoveAll(static t => t is null);
            return tags;
        }
    }
}

/// <summary>An app in a list. The same one may stand there more than once.</summary>
public sealed class TagInfo
{
    [Stored] private string? tag = "";
    [Stored] private double weight;

    public TagInfo() { }

    public TagInfo(string tag, double weight) => (this.tag, this.weight) = (tag, weight);

    public string Tag => tag ?? "";

    /// <summary>0 keeps the app off the map. What a document says is taken as it stands.</summary>
    public double Weight
    {
        get => weight;
        set => weight = value is >= 0 and <= 100 ? value : throw new ArgumentException("Weight must be in scope [0; 100]. Please, set a correct value.");
    }

    public TagInfo Copy() => new(Tag, weight);
}
