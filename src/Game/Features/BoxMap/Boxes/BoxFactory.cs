namespace Pexil.Game;

public sealed class BoxFactoryData : DataAsset
{
    /// <summary>Used in turn.</summary>
    public List<Box> PexilTemplates = [];

    /// <summary>The original of the letters on boxes; it shows any letter.</summary>
    public GlyphRenderer Letter = null!;

    /// <summary>Used in turn.</summary>
    public List<Color> ColorPaletteForCharactersName = [];
}

/// <summary>Makes a box for each pictured character of the present alphabet, letter by letter.</summary>
public sealed class BoxFactory(
    BoxFactoryData data, LetterButtonsFactoryData letterColors, ILevelCharacters levelCharacters, ICharactersData charactersData, IAlphabetsData alphabetsData,
    Context diContainer)
{
    // The colours go on where they stood when the belt is filled anew.
    private int lastBoxTemplateIndex, lastCharacterNameColorIndex;

    public List<Box> CreatePexil()
    {
        var boxes = new List<Box>();
        var levels = levelCharacters.GetLevels();
        for (var i = 0; i < levels.Count; i++)
        {
            if (levels[i].Characters.Count == 0) continue;
            var letter = alphabetsData.LetterDataBy(i + 1)!.UpperLetter.Name;
            foreach (var character in levels[i].Characters) boxes.Add(Create(character, letter, letterColors.ColorOf(i)));
        }

        PreparePictures(boxes);
        return boxes;
    }

    /// <summary>Reads the pictures in the background, in the order in which the belt can bring them: from the first box to both sides.</summary>
    private void PreparePictures(List<Box> boxes)
    {
        var order = Enumerable.Range(0, boxes.Count).Select(i => i % 2 == 0 ? i / 2 : boxes.Count - (i + 1) / 2);
        Picture.Prepare(order.Select(i => CharacterPictures.AddressOf(charactersData.GetTemplateName(boxes[i].Character)))).Forget();
    }

    private Box Create(CharacterType character, string letter, Color letterColor)
    {
        var box = diContainer.InstantiateInjectable(NextInTurn(data.PexilTemplates, ref lastBoxTemplateIndex));
        (box.Character, box.Letter) = (character, letter);
        var name = charactersData.GetTemplateName(character);
        box.SetCharacterIcon(diContainer.Instantiate(Assets.Find<SceneObject>(name) ?? throw CharacterPictures.Missing(name)));
        var letterIcon = diContainer.Instantiate(data.Letter);
        (letterIcon.Letter, letterIcon.Fill) = (letter, letterColor);
        box.SetLetterIcon(letterIcon.Owner);
        box.SetCharacterName(charactersData.GetTranslatedName(character), NextInTurn(data.ColorPaletteForCharactersName, ref lastCharacterNameColorIndex));
        return box;
    }

    private static T NextInTurn<T>(List<T> items, ref int index)
    {
        var next = items[index];
        index = (index + 1) % items.Count;
        return next;
    }
}
