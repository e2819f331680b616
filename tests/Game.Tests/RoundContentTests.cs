using System.Xml.Linq;
using Pexil.Alphabet;

namespace Pexil.Game.Tests;

/// <summary>Every character of every language has all that its round needs.</summary>
public class RoundContentTests : GamePlay
{
    private readonly List<string> missing = [];

    public RoundContentTests() => Launcher.Prepare();

    [Fact]
    public void Nothing_is_missing_for_any_character_in_any_language()
    {
        foreach (var name in DefaultsContainer.Characters.Values.Concat(["RAVEN", "BUS", "WILD_STRAWBERRY"]).Distinct()) CheckPicture(name);
        Assert.Equal(42, AssetPackContainer.Instance.GamePexilBundle.Names.Count);
        foreach (var language in DefaultsContainer.AlphabetLanguages)
        {
            Config.AppState.instance!.CurrentLang = language;
            foreach (var character in Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters)) CheckWord(language, character);
        }

        Assert.Empty(missing.Distinct());
    }

    [Fact]
    public void No_letter_is_lost_on_the_meadow()
    {
        // From the meadow's upper edge to the window's lower one.
        Color[] greens = [Color.Parse("#A6DE7C"), Color.Parse("#97D671"), Color.Parse("#86CB68")];
        Assert.All(Assets.Need<LetterPaints>("LetterPaints").Colors, paint => Assert.All(greens, green =>
            Assert.True(Math.Abs(paint.Value.R - green.R) + Math.Abs(paint.Value.G - green.G) + Math.Abs(paint.Value.B - green.B) > 0.6f, paint.Key)));
    }

    [Fact]
    public void No_mark_touches_the_letter_below_it()
    {
        AddCamera(z: -1000).Background = Color.Black;
        var letter = new SceneObject("Letter").Add<GlyphRenderer>();
        letter.Height = 800;
        foreach (var written in "ÀÁÂÃÄÈÉÊËÌÍÎÏÑÒÓÔÕÖÜĞİŸЁЇ")
        {
            letter.Letter = $"{written}";
            using var picture = Picture();
            var rows = picture.Pixels.Chunk(picture.Width).Select(row => row.Any(pixel => pixel.Red > 128)).ToArray();
            Assert.True(rows.Zip(rows.Skip(1)).Count(pair => pair.Second && !pair.First) == 2, letter.Letter);
        }
    }

    [Fact]
    public void A_character_is_found_by_its_name_alone()
    {
        var icon = Assets.Need<SceneObject>("AIRPLANE").Need<PictureRenderer>();
        Assert.Equal(("characters/AIRPLANE", 390f), (icon.Picture!.Name, icon.ShownSize.X));
        Assert.Null(Assets.Find<SceneObject>("NOBODY"));
    }

    private void CheckPicture(string name)
    {
        if (AssetPackContainer.Instance.LoadObjectFromPack(name, AssetPackType.Characters) is not { } template)
        {
            missing.Add($"the character {name}");
            return;
        }

        var parts = template.Transform.Children[0].Transform.Children;
        var drawing = XDocument.Load(Assets.File("pictures", CharacterPictures.AddressOf(name))!).Root!;
        if (drawing.Descendants().Any(e => IsShape(e) && !e.Ancestors("{http://www.w3.org/2000/svg}g").Any(g => g.Attribute("id") is not null)))
            missing.Add($"{name} has shapes that belong to no part");
        if (parts.Count is < 3 or > 6) missing.Add($"{name} has {parts.Count} parts");
        if (parts.Select(p => p.Name).Append(name).Distinct().Count() <= parts.Count) missing.Add($"{name} has two parts of one name, or one of its own");
        foreach (var part in parts)
            if (part.Get<MeshFilter>()?.Mesh is null || part.Transform.ChildCount > 0) missing.Add($"{name}: {part.Name} is not one piece");
    }

    // Programs for drawing add much else.
    private static bool IsShape(XElement e) =>
        e.Name.LocalName is "path" or "rect" or "circle" or "ellipse" or "line" or "polyline" or "polygon" or "text" or "image" or "use"
        && !e.Ancestors("{http://www.w3.org/2000/svg}defs").Any();

    private void CheckWord(OrunAppUILang language, CharacterType type)
    {
        var character = Alphabets.CharactersContainer.GetCharacterData(type)!;
        var (old, archives) = (AlphabetsOld.instance, AssetPackContainer.Instance);
        Need($"Words/{language}/{character.GetTemplateName}");
        foreach (var key in character.ByLetters)
        {
            if (key is " " or "-" or "|") continue;
            Need($"Letters/{language}/{key}");
            if (archives.LoadObjectFromPack(key, AssetPackType.Letters) is null || archives.LoadObjectFromPack(key, AssetPackType.LetterSkins) is null) missing.Add($"the letter {key}");
            if (old.LetterColor.GetValueOrDefault(key) is not { } colour || !old.BadColors.ContainsKey(colour)) missing.Add($"the colour of {key}");
        }

        if (!old.supportedLang.Contains(language)) return;
        var (syllables, sounds) = (old.GetSyllablesSpellingPatternByCharacterIndex(character.Index), old.GetTranscriptionPatternByCharacterIndex(character.Index));
        for (var i = 0; i < syllables.Count; i++)
        {
            if (syllables[i] is " " or "-") continue;
            var letters = syllables[i].Split('/').Length;
            for (var colour = 1; colour <= 6; colour++)
                if (archives.LoadObjectFromPack($"PEX_{letters}_{colour}", AssetPackType.GamePexil) is null) missing.Add($"the box PEX_{letters}_{colour}");
            var isLetter = language == OrunAppUILang.ru && letters == 1;
            Need($"{(isLetter ? "Letters" : "Syllables")}/{language}/{sounds[i]}");
        }
    }

    private void Need(string sound)
    {
        if (Assets.Find<AudioClip>("Sounds/" + sound) is null) missing.Add($"the sound {sound}");
    }
}
