namespace Pexil.Game;

public sealed class LetterFactoryData : DataAsset
{
    /// <summary>One for each animal; of several the first counts.</summary>
    public List<LetterCard> LetterCards = [];
}

/// <summary>Makes the letters map's cards.</summary>
public sealed class LetterCardsFactory(Context container, Collider2DMask mask, LetterFactoryData data)
{
    /// <summary>A card for each animal, in that order.</summary>
    public Task<List<LetterCard>> CreateLetters(List<LetterCharacter> characters, Transform parent) => Task.FromResult(characters.ConvertAll(character =>
    {
        var template = data.LetterCards.Find(c => c.Character == character) ?? throw new KeyNotFoundException($"{data.Name} has no card for {character}");
        var card = container.InstantiateInjectable(template, parent);
        card.Owner.Need<Collider2DMaskedItem>().Mask = mask;
        return card;
    }));
}
