using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Pexil.Game;

/// <summary>The completed letters, as they are stored.</summary>
public sealed partial class MetaLettersServiceStoredData
{
    private static readonly DataKey SaveKey = new("Meta", "MetaLettersServiceData");

    private readonly PrefsSaveLoadService saveLoadService;

    public MetaLettersServiceStoredData(PrefsSaveLoadService saveLoadService)
    {
        this.saveLoadService = saveLoadService;
        // Mends a damaged record while the file's copy still has it: the next save writes both anew.
        Load();
        saveLoadService.JoinBy<StoredData>(SaveKey, (saved, lastKnown, current) => new()
        {
            completedLetters = Merge(saved.completedLetters ?? [], lastKnown?.completedLetters ?? [], current.completedLetters ?? []),
            LastCompletedLetter = current.LastCompletedLetter ?? saved.LastCompletedLetter,
        });
    }

    /// <summary>One entry for each completion, in their order; read anew each time.</summary>
    public List<MetaLetter> CompletedLetters => Load().completedLetters ?? [];

    public MetaLetter? LastCompletedLetter => Load().LastCompletedLetter;

    public void AddCompletedLetter(MetaLetter letter)
    {
        var data = Load();
        (data.completedLetters ??= []).Add(letter);
        data.LastCompletedLetter = letter;
        saveLoadService.Save(SaveKey, data);
    }

    // Saved is what the file holds, and last known what this run last read there. Another computer may have written the file since then, without
    // some of those letters.
    private static List<MetaLetter> Merge(List<MetaLetter> saved, List<MetaLetter> lastKnown, List<MetaLetter> current)
    {
        var lacking = lastKnown.GroupBy(l => l.Character).SelectMany(same => same.Skip(saved.Count(l => l.Character == same.Key)));
        return [.. saved, .. lacking, .. current.Skip(lastKnown.Count)];
    }

    private StoredData Load() => saveLoadService.LoadOr(SaveKey, new StoredData(), Mend);

    // Takes all whole entries out of a damaged record. The last completed letter is no entry: it stands behind a colon.
    private static StoredData Mend(string text)
    {
        var letters = Entries.Matches(text).Select(entry => Json.ReadSaved<MetaLetter>(entry.Value)!).ToList();
        return new() { completedLetters = letters, LastCompletedLetter = letters.LastOrDefault() };
    }

    [GeneratedRegex("""(?<=[\[,])\{"Character":\d{1,2},"MaxPresentsCount":\d{1,9}\}""")]
    private static partial Regex Entries { get; }

    private sealed class StoredData
    {
        // A record without this member has a form that this version does not know. It must count as unreadable, not as empty.
        [JsonProperty(Required = Required.AllowNull)] public List<MetaLetter>? completedLetters = [];
        public MetaLetter? LastCompletedLetter;
    }
}

/// <summary>The letters of the letters map, the one being played, and how far the child has come.</summary>
public sealed class MetaLettersService(MetaLettersServiceStoredData storedData, MetaLettersServiceData settings, PresentsData presentsData)
{
    public event EventHandler<MetaLetter>? OnCompletedLetter;

    public List<MetaLetter> Letters => settings.Letters;
    public List<LetterCharacter> Characters => Letters.ConvertAll(l => l.Character);

    /// <summary>Stands for none until a card is chosen.</summary>
    public MetaLetter CurrentLetter { get; set; } = new();

    public List<MetaLetter> CompletedLetters => storedData.CompletedLetters;
    public MetaLetter? LastCompletedLetter => storedData.LastCompletedLetter;

    /// <summary>Enough letters are completed for the box map to be offered.</summary>
    public bool MayTransferFromMeta => CompletedLetters.Count >= settings.CountCompletedForTransferFromMeta;

    public bool IsFirstLetter => CompletedLetters.Count == 0;

    /// <summary>True at exactly as many completions as there are letters.</summary>
    public bool CompletedAllLetters => CompletedLetters.Count == Letters.Count;

    public void SetPlayedLetter(LetterCharacter letter) => CurrentLetter = Letters.Find(l => l.Character == letter) ?? CurrentLetter;

    public void SetPlayedLetter(MetaLetter letter) => CurrentLetter = letter;

    public void MarkLetterAsComplete()
    {
        storedData.AddCompletedLetter(CurrentLetter);
        OnCompletedLetter?.Invoke(this, CurrentLetter);
    }

    public List<CharacterType> GetPresentsFor(LetterCharacter letter) =>
        [.. presentsData.PresentsOf(letter).Take(Letters.Find(l => l.Character == letter)?.MaxPresentsCount ?? 0)];
}
