using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>The apps of one language in the order in which they are loaded.</summary>
internal sealed class LanguageQueue(OrunAppUILang language) : IEnumerable<CrossItem>
{
    private readonly List<CrossItem> items = [];
    private int nextItemIndex, downloadedCount;

    public OrunAppUILang Language => language;

    /// <summary>Of an app that is named twice the first place counts.</summary>
    public void Set(IEnumerable<CrossItem> list)
    {
        nextItemIndex = downloadedCount = 0;
        items.Clear();
        items.AddRange(list.Distinct());
    }

    /// <summary>The first that is not finished. What has been passed over is looked at again when the list is set anew.</summary>
    public CrossItem? GetNextItem(int limit = int.MaxValue)
    {
        for (; nextItemIndex < items.Count && downloadedCount < limit; nextItemIndex++)
        {
            var item = items[nextItemIndex];
            if (item.IsDisposed) continue;
            if (!item.IsFinished) return item;
            if (item.IsReady) downloadedCount++;
        }

        return null;
    }

    public IEnumerator<CrossItem> GetEnumerator() => items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>What one part of the game wants to have loaded.</summary>
internal sealed class NamedQueue(string name) : IEnumerable<LanguageQueue>
{
    private readonly OrderedDictionary<OrunAppUILang, LanguageQueue> queues = [];
    private int maxPriority = 1, priority;

    public string Name => name;

    /// <summary>In game time; nothing is loaded before it.</summary>
    public float PauseUntilTime { get; set; }

    /// <summary>Only what is active is loaded.</summary>
    public bool IsActive { get; set; }

    public int MaxPriority
    {
        get => maxPriority;
        set => maxPriority = Math.Max(value, 0);
    }

    /// <summary>Falls with each turn, and then begins anew: so queues take turns by their importance.</summary>
    public int Priority
    {
        get => priority <= 0 ? maxPriority : priority;
        set => priority = value <= 0 ? maxPriority : value;
    }

    public LanguageQueue? Get(OrunAppUILang language) => queues.GetValueOrDefault(language);

    public LanguageQueue GetOrAdd(OrunAppUILang language)
    {
        if (!queues.TryGetValue(language, out var queue)) queues[language] = queue = new(language);
        return queue;
    }

    public bool IsDownloading(OrunAppUILang language) => IsActive && Get(language)?.GetNextItem() is not null;

    public IEnumerator<LanguageQueue> GetEnumerator() => queues.Values.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
