namespace Pexil.Game;

/// <summary>How words are read: letter by letter, or by syllables.</summary>
public enum ModeType { Undefine = 0, Letters = 1, Syllables = 2 }

public sealed class ReadingModeServiceData : DataAsset
{
    /// <summary>Languages that are always read letter by letter.</summary>
    public List<OrunAppUILang> LanguagesWithoutSelectMode = [];
}

/// <summary>Keeps the reading mode that the parents choose.</summary>
public sealed class ReadingModeService(PrefsSaveLoadService saveLoadService, Config.AppState appState, ReadingModeServiceData data)
{
    private static readonly DataKey DataKey = new("Gameplay", "ReadingMode");

    private ModeType currentMode;

    /// <summary>A mode was chosen, perhaps the same again.</summary>
    public event EventHandler<ModeType>? OnChangeReadingMode;

    public List<OrunAppUILang> LanguagesWithoutSelectMode => data.LanguagesWithoutSelectMode;

    /// <summary>The language that is spoken now can be read in both ways.</summary>
    public bool HasChoice => !LanguagesWithoutSelectMode.Contains(appState.CurrentLang);

    public bool IsOneCharMode => CurrentMode == ModeType.Letters;

    /// <summary>The choice stays stored while a language that has none is spoken.</summary>
    public ModeType CurrentMode
    {
        get
        {
            if (currentMode == ModeType.Undefine)
                currentMode = saveLoadService.LoadOr(DataKey, ModeType.Letters) == ModeType.Syllables ? ModeType.Syllables : ModeType.Letters;
            return HasChoice ? currentMode : ModeType.Letters;
        }
        set
        {
            currentMode = value;
            saveLoadService.Save(DataKey, value);
            OnChangeReadingMode?.Invoke(this, value);
        }
    }

    public void SetOneCharMode(bool oneCharMode) => CurrentMode = oneCharMode ? ModeType.Letters : ModeType.Syllables;
}
