namespace Pexil.Game;

/// <summary>A milestone: so many letters completed, and what the main character says then.</summary>
public sealed class MetaTask
{
    /// <summary>−1 for as many as there are letters.</summary>
    public int CountCompletedLetters;

    public string Phrase = "";
    public bool IsCompleted;

    // Spelt so in every stored value.
    public bool IsPhasePlayed;
}

public sealed class MetaTasksData : DataAsset
{
    public List<MetaTask> Tasks = [];
}

/// <summary>Keeps the milestones. Code that sets a flag of a task must call <see cref="Save"/>.</summary>
public sealed class MetaTaskService(MetaTasksData tasksData, MetaLettersService metaLettersService, PrefsSaveLoadService saveLoadService) : IInitializable, IDisposable
{
    private static readonly DataKey TasksDataKey = new("Meta", "MetaTasksData");

    public List<MetaTask> Tasks => tasksData.Tasks;
    public List<MetaTask> CompletedTasks => Tasks.FindAll(t => t.IsCompleted);
    public List<MetaTask> NotCompletedTasks => Tasks.FindAll(t => !t.IsCompleted);

    /// <summary>What the child is still to be praised for. Praise for the very first letter is dropped once there is a second one.</summary>
    public List<MetaTask> CompletedButNotPhrasePlayedTasks => Tasks.FindAll(t =>
        t is { IsCompleted: true, IsPhasePlayed: false } && (t.CountCompletedLetters != 1 || metaLettersService.CompletedLetters.Count == 1));

    public void Initialize()
    {
        metaLettersService.OnCompletedLetter += CheckCompletedTask;
        tasksData.Tasks = saveLoadService.LoadOr(TasksDataKey, tasksData.Tasks);
        tasksData.Tasks.RemoveAll(t => t is null);
    }

    public void Dispose() => Save();

    /// <summary>Called after each change, since the program may be killed: a milestone lost by that could never be reached again.</summary>
    public void Save() => saveLoadService.Save(TasksDataKey, Tasks);

    public void CheckCompletedTask(object? sender, MetaLetter letter)
    {
        var (completed, letterCount) = (metaLettersService.CompletedLetters.Count, metaLettersService.Letters.Count);
        var reached = NotCompletedTasks.FindAll(t => t.CountCompletedLetters == completed && completed != letterCount);
        // Earlier versions counted only different letters: whoever has played more games than there are letters is still to hear the last praise.
        if (completed >= letterCount) reached.AddRange(NotCompletedTasks.Where(t => t.CountCompletedLetters == -1).Take(1));
        foreach (var task in reached) task.IsCompleted = true;
        if (reached.Count > 0) Save();
    }
}
