namespace Pexil.Game;

/// <summary>The settings of the letters map: built-in ones until remote configuration has spoken.</summary>
public sealed class MetaLettersServiceData : JsonDataAsset
{
    [Inject] private readonly ICharactersData charactersData = null!;
    [Inject] private readonly PresentsData presentsData = null!;

    private readonly MetaLettersServiceConfig builtIn;
    [NotStored] public MetaLettersServiceConfig Config;

    public MetaLettersServiceData() => Config = builtIn = Parse(RemotesData.GameplayConfigs.LettersMainScene.DefaultValue);

    protected override object? ItemForJson
    {
        get => Config;
        set => Config = value as MetaLettersServiceConfig ?? Config;
    }

    /// <summary>Made anew at each read. Never empty: the map would lead nowhere.</summary>
    public List<MetaLetter> Letters => LettersOf(Config) is { Count: > 0 } letters ? letters : LettersOf(builtIn);

    public int CountCompletedForTransferFromMeta =>
        Config.FreeContent != -1 && Config.FreeContent < Config.GamesCountForOpenOldLobby ? Config.FreeContent : Config.GamesCountForOpenOldLobby;

    /// <summary>Refuses what would leave the map, or a letter's story, empty.</summary>
    public static MetaLettersServiceConfig Parse(string text)
    {
        if (Json.ReadRemote<MetaLettersServiceConfig>(text) is not { OrderAvailablePresents: { Count: > 0 } letters } config) throw new FormatException("there are no letters");
        if (letters.Values.Any(presents => presents < 1)) throw new FormatException("a letter has no presents");
        return config;
    }

    /// <summary>A letter none of whose presents the language knows is left out.</summary>
    private List<MetaLetter> LettersOf(MetaLettersServiceConfig config) =>
        [.. config.OrderAvailablePresents!.Where(l => HasPresents(l.Key)).Select(l => new MetaLetter { Character = l.Key, MaxPresentsCount = l.Value })];

    private bool HasPresents(LetterCharacter letter) => presentsData.PresentsOf(letter).Exists(p => charactersData.GetTemplateName(p) != "");
}

public sealed class MetaLettersRemoteSetter : RemoteSetter<string>
{
    private MetaLettersServiceData data = null!;

    [Inject]
    public void Construct(MetaLettersServiceData data) => this.data = data;

    protected override string RemoteValue => RemotesData.GameplayConfigs.LettersMainScene.Value;
    protected override string DefaultValue => RemotesData.GameplayConfigs.LettersMainScene.DefaultValue;
    protected override void SetupFromRemotes(string value) => data.Config = MetaLettersServiceData.Parse(value);
}
