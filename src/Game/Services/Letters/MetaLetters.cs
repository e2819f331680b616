using Newtonsoft.Json;

namespace Pexil.Game;

/// <summary>The animals of the letters map, one for each letter.</summary>
public enum LetterCharacter
{
    Alligator = 0, Bear = 1, Bison = 2, Dog = 3, Elephant = 4, Flamingo = 5, Giraffe = 6, Hippopotamus = 7, Iguana = 8, Kangaroo = 9,
    Kitten = 10, Monkey = 11, Newt = 12, Ostrich = 13, Rabbit = 14, Seagull = 15, Tiger = 16, Unicorn = 17, Wolf = 18, Zebra = 19,
}

/// <summary>A letter of the letters map.</summary>
public sealed class MetaLetter
{
    [JsonRequired] public LetterCharacter Character;

    /// <summary>The most presents that it offers.</summary>
    public int MaxPresentsCount;
}

public sealed class LetterWithPresentsConfig
{
    public LetterCharacter Character;

    /// <summary>In the order in which the story shows them.</summary>
    public List<CharacterType> Presents = [];
}

public sealed class PresentsData : JsonDataAsset
{
    [Inject] private readonly LocalizationService localizationService = null!;

    /// <summary>The letters for languages without a list of their own.</summary>
    public List<LetterWithPresentsConfig> Letters = [];

    public Dictionary<OrunAppUILang, Dictionary<LetterCharacter, List<CharacterType>>> ByLanguage = [];

    protected override object? ItemForJson
    {
        get => Letters;
        set => Letters = value as List<LetterWithPresentsConfig> ?? [];
    }

    /// <summary>A letter's presents in the current language: in each, other words begin with it.</summary>
    public List<CharacterType> PresentsOf(LetterCharacter letter) =>
        ByLanguage.GetValueOrDefault(localizationService.CurrentLanguage)?.GetValueOrDefault(letter) ?? Letters.Find(l => l.Character == letter)?.Presents ?? [];
}

/// <summary>The letters of the map in their order, each with its most presents.</summary>
[JsonConverter(typeof(KnownLetters))]
public sealed class OrderAvailablePresents : SerializableDictionaryBase<LetterCharacter, int>
{
    public OrderAvailablePresents() { }
    public OrderAvailablePresents(IDictionary<LetterCharacter, int> source) : base(source) { }

    /// <summary>Later versions may know more letters: they are left out.</summary>
    private sealed class KnownLetters : JsonConverter<OrderAvailablePresents>
    {
        public override OrderAvailablePresents? ReadJson(JsonReader reader, Type type, OrderAvailablePresents? existing, bool hasExisting, JsonSerializer serializer)
        {
            if (serializer.Deserialize<Dictionary<string, int>>(reader) is not { } all) return null;
            var knownLetters = new OrderAvailablePresents();
            foreach (var (name, presents) in all)
                if (Enum.TryParse<LetterCharacter>(name, ignoreCase: true, out var letter) && Enum.IsDefined(letter)) knownLetters[letter] = presents;
            return knownLetters;
        }

        public override void WriteJson(JsonWriter writer, OrderAvailablePresents? value, JsonSerializer serializer) =>
            serializer.Serialize(writer, value?.ToDictionary());
    }
}

/// <summary>What remote configuration may change of the letters map.</summary>
public sealed class MetaLettersServiceConfig
{
    /// <summary>Completions after which the box map is offered.</summary>
    public int GamesCountForOpenOldLobby;

    /// <summary>Replaces <see cref="GamesCountForOpenOldLobby"/> if it is smaller; −1 for not set.</summary>
    public int FreeContent;

    public OrderAvailablePresents? OrderAvailablePresents;
}
