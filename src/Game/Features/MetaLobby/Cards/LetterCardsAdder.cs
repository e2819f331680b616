namespace Pexil.Game;

/// <summary>Puts the cards on the strip and sets it going.</summary>
public sealed class LetterCardsAdder : NarvoSceneComponent
{
    public Scroller Scroller = null!;
    public ContentContainer ContentContainer = null!;
    public LetterCardContainer LetterCardContainer = null!;

    private List<LetterCard> letterCards = [];
    private LetterCardsFactory letterCardsFactory = null!;
    private MetaLettersService metaLettersService = null!;

    /// <summary>The cards exist.</summary>
    public bool LettersIsAdded { get; private set; }

    private Transform ItemParent => ContentContainer.Settings.ItemParent;

    [Inject]
    public void Construct(LetterCardsFactory letterCardsFactory, MetaLettersService metaLettersService) =>
        (this.letterCardsFactory, this.metaLettersService) = (letterCardsFactory, metaLettersService);

    public async Task Setup()
    {
        letterCards = await letterCardsFactory.CreateLetters(metaLettersService.Characters, ItemParent);
        LettersIsAdded = true;
        foreach (var card in letterCards)
        {
            card.Transform.LocalPosition = Vector3.Zero;
            ContentContainer.Settings.Items.Add(card.Transform);
        }

        LetterCardContainer.LetterCards = letterCards;
        Scroller.Setup();
    }
}
