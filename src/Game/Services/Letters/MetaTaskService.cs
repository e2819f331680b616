namespace Pexil.Game;

/// <summary>A milestone: so many different letters completed, and what the main character says then.</summary>
public sealed class MetaTask
{
    /// <summary>−1 for all letters.</summary>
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

/// <summary>Keeps the milestones. Whoever sets a flag of a task saves it.</summary>
public sealed class MetaTaskService(MetaTasksData tasksData, MetaLettersService metaLettersService, PrefsSaveLoadService saveLoadService) : IInitializable, IDisposable
{
    private static readonly DataKey TasksDataKey = new("Meta", "MetaTasksData");

    public List<MetaTask> Tasks => tasksData.Tasks;
    public List<MetaTask> CompletedTasks => Tasks.FindAll(t => t.IsCompleted);
    public List<MetaTask> NotCompletedTasks => Tasks.FindAll(t => !t.IsCompleted);
    public List<MetaTask> CompletedButNotPhrasePlayedTasks => Tasks.FindAll(t => t is { IsCompleted: true, IsPhasePlayed: false });

    /// <summary>What the child is to be praised for now. A number that another letter has overtaken is not true any more.</summary>
    public MetaTask? Praise => CompletedButNotPhrasePlayedTasks.FindLast(IsTrue);

    private List<LetterCharacter> Completed => metaLettersService.CompletedLetters.ConvertAll(l => l.Character);

    private bool HasAllLetters => !metaLettersService.Characters.Except(Completed).Any();

    public void Initialize()
    {
        metaLettersService.OnCompletedLetter += CheckCompletedTask;
        tasksData.Tasks = saveLoadService.LoadOr(TasksDataKey, tasksData.Tasks);
        tasksData.Tasks.RemoveAll(t => t is null);
    }

    public void Dispose() => Save();

    /// <summary>The game may end without a word: a milestone missed then could never be reached again.</summary>
    public void Save() => saveLoadService.Save(TasksDataKey, Tasks);

    /// <summary>Praise for one milestone does for all before it.</summary>
    public void MarkPhrasesPlayed()
    {
        foreach (var task in CompletedTasks) task.IsPhasePlayed = true;
        Save();
    }

    public void CheckCompletedTask(object? sender, MetaLetter letter)
    {
        // A milestone that a new letter reaches is reached only now, even if an earlier version has praised many games with one letter.
        var tasks = Completed.Count(l => l == letter.Character) == 1 ? Tasks : NotCompletedTasks;
        var reached = HasAllLetters ? [.. tasks.Where(t => t.CountCompletedLetters == -1).Take(1)] : tasks.FindAll(IsTrue);
        foreach (var task in reached) (task.IsCompleted, task.IsPhasePlayed) = (true, false);
        if (reached.Count > 0) Save();
    }

    private bool IsTrue(MetaTask task) => task.CountCompletedLetters == -1 ? HasAllLetters : task.CountCompletedLetters == Completed.Distinct().Count();
}
