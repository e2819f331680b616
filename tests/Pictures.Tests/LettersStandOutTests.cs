using SkiaSharp;

namespace Pexil.Pictures.Tests;

/// <summary>No colour of letters is lost on a ground on which it is shown.</summary>
public class LettersStandOutTests : GamePlay
{
    [Fact]
    public void Letters_stand_out_on_the_keys_of_the_box_map()
    {
        Launcher.Start(nameof(PexilSceneName.PexilLobby));
        Seconds(4);
        Assert.All(Search.All<LetterButton>().Select(b => b.LetterTextField).DistinctBy(t => t.Color), StandsOut);
    }

    [Fact]
    public void Letters_stand_out_on_cards_on_the_meadow_and_in_the_evening()
    {
        Launcher.Start(nameof(PexilSceneName.MetaLobby));
        Seconds(1);
        var ofCards = new HashSet<Color>();
        foreach (var name in (string[])["red", "yellow", "green", "blue", "violet", "orange"])
        {
            var card = Assets.Need<SceneObject>("letters/card_" + name).Copy();
            card.Transform.Position = new(0, 0, -500);
            var letter = card.Need<LetterAnimal>().Letter;
            ofCards.Add(letter.Fill!.Value);
            StandsOut(letter);
            card.Destroy();
        }

        // A round's finished word stands on the same meadow as a story's letter.
        var ofWords = Assets.Need<LetterPaints>("LetterPaints").Colors.Values;
        new RoadPlayer(LetterCharacter.Bear)
        {
            Reached = place =>
            {
                if (place is not ("letter" or "final")) return;
                var letter = Search.First<LetterAnimal>()!.Letter;
                letter.Transform.Position = letter.Transform.Position with { Y = -350 };
                foreach (var colour in place == "letter" ? ofCards.Union(ofWords) : ofCards)
                {
                    letter.Fill = colour;
                    StandsOut(letter);
                }
            },
        }.Play();
    }

    /// <summary>Most of it has another colour than what it covers; its outline, or all of it, is also far lighter or darker, for those who see few colours.</summary>
    private static void StandsOut(Renderer letter)
    {
        using var with = Picture();
        var colour = letter.Color;
        letter.Color = default;
        using var without = Picture();
        letter.Color = colour;
        var covered = with.Pixels.Zip(without.Pixels).Where(p => p.First != p.Second).ToList();
        var alike = covered.Count(p => Difference(p.First, p.Second) < 180) * 100 / covered.Count;
        var strong = covered.Count(p => Contrast(p.First, p.Second) >= 3) * 100 / covered.Count;
        Assert.True(alike < 40 && strong > 15,
            $"{(Color32)((letter as GlyphRenderer)?.Fill ?? colour)} is weak in {Scenes.Active.Name}: {alike}% of the letter looks like its ground, {strong}% is far lighter or darker");
    }

    /// <summary>How different two colours look, from 0 to 765: the eye tells greens best.</summary>
    private static double Difference(SKColor a, SKColor b)
    {
        var (red, green, blue, warmth) = (a.Red - b.Red, a.Green - b.Green, a.Blue - b.Blue, (a.Red + b.Red) / 512.0);
        return Math.Sqrt((2 + warmth) * red * red + 4 * green * green + (3 - warmth) * blue * blue);
    }

    /// <summary>From 1 to 21, as it is measured for readers.</summary>
    private static double Contrast(SKColor a, SKColor b)
    {
        var (first, second) = (Light(a) + 0.05, Light(b) + 0.05);
        return Math.Max(first, second) / Math.Min(first, second);

        static double Light(SKColor c) => 0.2126 * Linear(c.Red) + 0.7152 * Linear(c.Green) + 0.0722 * Linear(c.Blue);
        static double Linear(byte part) => Math.Pow(part / 255.0, 2.2);
    }
}
