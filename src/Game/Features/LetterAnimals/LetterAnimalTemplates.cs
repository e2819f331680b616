namespace Pexil.Game;

/// <summary>Each animal has a story letter and a final. One template serves a whole series: here it is made the animal's own.</summary>
public static class LetterAnimalTemplates
{
    /// <param name="address">Such as MetaFinal/Bear, from the template MetaFinal.</param>
    internal static SceneObject? MakeTemplate(string address)
    {
        if (address.Split('/') is not [var series, var name] || !Enum.TryParse<LetterCharacter>(name, out var character)) return null;
        if (Assets.Find<SceneObject>(series) is not { } common) return null;
        var template = common.CopyAsTemplate(name);
        var animal = template.Need<LetterAnimal>();
        animal.Character = character;
        // The letter has the colour that the child knows from its card.
        animal.Letter.Fill = Assets.Need<LetterAnimal>($"letters/cards/{name}").Letter.Fill;
        return template;
    }
}
