namespace Pexil.CrossPromo;

/// <summary>How the order of the apps comes about, by the numbers that remote configuration uses.</summary>
public enum SwitchingListAlgorithm { Shifting = 0, Weights = 1, UniformDistribution = 2 }

public interface IPriorityListStorage
{
    /// <summary>What may be shown now, in the order in which it is to be shown.</summary>
    IEnumerable<string> PickTags();

    /// <summary>Somebody opened an app's page in the store: changes the current list.</summary>
    void UpdateTags(AppIdentifierInfo appIdentifier);
}

public static class PriorityListStorages
{
    private const double ReductionFactor = 0.5;

    public static IPriorityListStorage Create(SwitchingListAlgorithm algorithm, State state) => algorithm switch
    {
        SwitchingListAlgorithm.UniformDistribution => new UniformDistributor(state),
        SwitchingListAlgorithm.Weights => new WeightedStorage(state, ReductionFactor),
        SwitchingListAlgorithm.Shifting => new Shifter(state, CPRemoteSettings.GetShiftingValue()),
        _ => throw new ArgumentOutOfRangeException(nameof(algorithm), algorithm, "Unsupported algorithm for switching lists"),
    };
}

/// <summary>Keeps the list's order. An opened app moves down behind so many others that can be shown.</summary>
public sealed class Shifter(State state, int shiftValue) : IPriorityListStorage
{
    public IEnumerable<string> PickTags() => state.ValidTags;

    public void UpdateTags(AppIdentifierInfo appIdentifier)
    {
        var tags = state.CurrentTags;
        var from = tags.FindIndex(t => t.Tag == appIdentifier.AnalyticsTag);
        if (shiftValue <= 0 || from < 0) return;
        var to = from;
        for (var passedValidTags = 0; to < tags.Count - 1 && passedValidTags < shiftValue;)
            if (state.ValidTags.Contains(tags[++to].Tag)) passedValidTags++;
        var opened = tags[from];
        tags.RemoveAt(from);
        tags.Insert(to, opened);
    }
}

/// <summary>Draws an order in which a greater weight tends to come first. An opened app loses weight.</summary>
public sealed class WeightedStorage(State state, double reductionFactor) : IPriorityListStorage
{
    private readonly Random random = new();
    private readonly double reductionFactor = Math.Clamp(reductionFactor, 0, 1);

    public IEnumerable<string> PickTags()
    {
        var weights = state.CurrentTags.GroupBy(t => t.Tag).ToDictionary(g => g.Key, g => g.Sum(t => t.Weight));
        var weightedTags = state.ValidTags.Select(tag => (Tag: tag, Weight: weights.GetValueOrDefault(tag))).Where(t => t.Weight > float.Epsilon).ToList();
        var sum = weightedTags.Sum(t => t.Weight);
        // Each app gets a random number to the power of sum / weight, and the greatest comes first: a chance in proportion to the app's weight.
        return weightedTags.Select(t => (Key: -Math.Pow(random.NextDouble(), sum / t.Weight), t.Tag)).ToList()
            .OrderBy(t => t.Key).ThenBy(t => t.Tag, StringComparer.Ordinal).Select(t => t.Tag);
    }

    public void UpdateTags(AppIdentifierInfo appIdentifier)
    {
        var tags = state.CurrentTags;
        var valid = state.ValidTags;
        double sum = 0;
        foreach (var entry in tags)
        {
            if (entry.Tag == appIdentifier.AnalyticsTag) entry.Weight *= reductionFactor;
            else if (!(entry.Weight >= 0) || !valid.Contains(entry.Tag)) entry.Weight = 0;
            sum += entry.Weight;
        }

        // Together they weigh 1.
        if (sum <= 0) return;
        foreach (var entry in tags) entry.Weight *= 1 / sum;
    }
}

/// <summary>Any order is as good as another.</summary>
public sealed class UniformDistributor(State state) : IPriorityListStorage
{
    private readonly Random random = new();

    public IEnumerable<string> PickTags()
    {
        string[] tags = [.. state.ValidTags];
        random.Shuffle(tags);
        return tags;
    }

    public void UpdateTags(AppIdentifierInfo appIdentifier) { }
}
