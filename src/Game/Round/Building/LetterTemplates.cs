namespace Pexil.Game;

/// <summary>What the colours of letters look like, by their names in the alphabet's tables.</summary>
public sealed class LetterPaints : DataAsset
{
    public Dictionary<string, Color> Colors = [];

    public static Color Of(string key)
    {
        var name = AlphabetsOld.instance.LetterColor.GetValueOrDefault(key) ?? "ORANGE";
        return Assets.Find<LetterPaints>(nameof(LetterPaints))?.Colors.GetValueOrDefault(name) ?? Color.White;
    }
}

/// <summary>The big letters that run about, and the shadows that wait for them.</summary>
internal static class LetterTemplates
{
    public const string Apostrophe = "APOSTROPHE";

    /// <summary>Letters and parts of pictures leave a finger so much room beside them: a thin one is no harder to catch. In units of the world.</summary>
    public const float TouchRoom = 85;

    private const float Height = 960;

    private static readonly string[] Clips = ["Letter_In", "Letter_Right", "Letter_Left", "Letter_Idle", "Letter_Hop"];

    /// <summary>Child 0 moves through the scene; its clips move only what lies below <see cref="RoundNames.Body"/>.</summary>
    public static SceneObject? MakeLetter(string key)
    {
        if (WrittenAs(key) is not { } written) return null;
        var root = SceneObject.NewTemplate(key);
        var letter = new SceneObject(key, root.Transform);
        var control = new SceneObject(RoundNames.Body, letter.Transform);
        var inner = new SceneObject(RoundNames.InnerBody, control.Transform);
        var holder = new SceneObject("BODY", inner.Transform);
        var glyph = new SceneObject(RoundNames.Glyph, holder.Transform).Add<GlyphRenderer>();
        (glyph.Letter, glyph.Height, glyph.Reach, glyph.Fill, glyph.HasEdge) = (written, Height, ReachOf(key), LetterPaints.Of(key), true);
        control.Add<ClipPlayer>();
        if (key == Apostrophe) return root;

        letter.Add<StateMachine>();
        var player = letter.Add<ClipPlayer>();
        foreach (var clip in Clips)
            if (Assets.Find<AnimationClip>("round/" + clip) is { } found) player.Add(found);
        var touch = letter.Add<BoxCollider>();
        var shape = glyph.LocalBounds;
        (touch.Size, touch.Center, touch.Room) = (shape.Size, shape.Center, TouchRoom);
        return root;
    }

    public static SceneObject? MakeShadow(string key)
    {
        if (key == Apostrophe || WrittenAs(key) is not { } written) return null;
        var root = SceneObject.NewTemplate(key);
        var glyph = root.Add<GlyphRenderer>();
        (glyph.Letter, glyph.Height, glyph.Reach) = (written, Height, ReachOf(key));
        return root;
    }

    /// <summary>A letter with its marks and its edge stays within the window of its box, where <see cref="RoundLetters"/> raises Д and lowers Ş.</summary>
    private static Vector2 ReachOf(string key) => new Vector2(-Height / 2, 580) + new Vector2(key switch { "D'" => -50, "S." => 45, _ => 0 });

    private static string? WrittenAs(string key) => key == Apostrophe ? "'" : LetterKeys.LetterOf(key);
}
