namespace Pexil.Scenarios;

/// <summary>Lines that run beside others of the same player.</summary>
public sealed class ScenarioThread
{
    internal ScenarioThread(ScenarioPlayer player, string name, Stage rootStage)
    {
        (Name, RootStage) = (name, rootStage);
        Tag = name == "" ? player.Name : $"{player.Name} ({name})";
        ScenarioPlayer.AllThreadTags.Add(Tag);
    }

    /// <summary>Empty for the one that a player begins with.</summary>
    public string Name { get; }

    public string Tag { get; }

    /// <summary>Ends it when it is stepped next.</summary>
    public bool StopScenario { get; set; }

    internal Stage RootStage { get; }

    /// <summary>Lines are skipped until its label is reached.</summary>
    internal Jump? Jump { get; set; }
}

/// <summary>A "goto" that has not reached its label yet. If it loops, the label is looked for from the script's top, too.</summary>
internal sealed record Jump(string Label, bool Loops, ScenarioEntry Line)
{
    public bool HasPassedEnd { get; set; }
}
