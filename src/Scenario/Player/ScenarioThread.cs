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

    /// <summary>Lines are skipped up to this one.</summary>
    internal string GotoLabel { get; private set; } = "";

    /// <summary>The search goes on from the top.</summary>
    internal bool GotoLoop { get; private set; }

    internal void SetGoto(string label, bool loop) => (GotoLabel, GotoLoop) = (label, loop);
}
