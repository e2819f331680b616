namespace Pexil.Game;

/// <summary>The settings of the letters map: built-in ones until remote configuration has spoken.</summary>
public sealed class MetaLettersServiceData : JsonDataAsset
{
    [Inject] private readonly ICharactersData charactersData = null!;
    [Inject] private readonly PresentsData presentsData = null!;

    [NotStored] public MetaLettersServiceConfig Config = Parse(RemotesData.GameplayConfigs.LettersMainScene.DefaultValue);

    protected override object? ItemForJson
    {
        get => Config;
        set => Config = value as MetaLettersServiceConfig ?? Config;
    }

    /// <summary>Made anew at each read. A letter none of whose presents the language knows is left out.</summary>
    public List<MetaLetter> Letters =>
        [.. Config.OrderAvailablePresents!.Where(l => HasPresents(l.Key)).Select(l => new MetaLetter { Character = l.Key, MaxPresentsCount = l.Value })];

    public int CountCompletedForTransferFromMeta =>
        Config.FreeContent != -1 && Config.FreeContent < Config.GamesCountForOpenOldLobby ? Config.FreeContent : Config.GamesCountForOpenOldLobby;

    /// <summary>Refuses what would leave the map empty.</summary>
    public static MetaLettersServiceConfig Parse(string text) =>
        Json.ReadRemote<MetaLettersServiceConfig>(text) is { OrderAvailablePresents.Count: > 0 } config ? config : throw new FormatException("there are no letters");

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
