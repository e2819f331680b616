using SkiaSharp;

namespace Pexil.Engine.Tests;

public class TextTests : GameTest
{
    public TextTests() => Asset("typeface/pexil.json", """
        { "letters": { "a": [375, "M60 220 V700"], "É": [375, "M60 -250 V700"] } }
        """);

    /// <summary>With these letters each "a" is half the font size wide.</summary>
    private static TextRenderer Text(string text, Vector2 size = default)
    {
        var t = new SceneObject("text").Add<TextRenderer>();
        (t.FontSize, t.Text, t.Size) = (100, text, size);
        return t;
    }

    [Fact]
    public void A_text_fills_the_rectangle_beside_it()
    {
        var text = Text("aa aa", new(1000, 10));
        var rect = text.Owner.Add<UIRect>();
        (rect.SizeDelta, rect.Pivot) = (new(120, 300), new(0, 1));
        Assert.Equal((new Rect(0, -300, 120, 300), 2), (text.Rectangle, text.LineCount));
        var panel = new SceneObject("panel").Add<UIRect>();
        text.Transform.SetParent(panel.Transform);
        (rect.AnchorMin, rect.AnchorMax) = (default, Vector2.One);
        panel.SizeDelta = new(200, 0);
        Assert.Equal((320f, 1), (text.Bounds.Size.X, text.LineCount));
        rect.AnchoredPosition = new(5, 7);
        Assert.Equal(new(5, 7), rect.AnchoredPosition);
    }

    [Fact]
    public void Sizes_are_right_at_once()
    {
        var text = Text("aaaa");
        Assert.Equal(new Vector2(200, 120), text.PreferredSize);
        text.Text = "aa\naaa";
        Assert.Equal(new Vector2(150, 240), text.Bounds.Size.To2D());
        text.LetterSpacing = 10;
        Assert.Equal(170, text.RenderedSize.X, 2);
        text.LineSpacing = -8;
        Assert.Equal(232, text.RenderedSize.Y, 2);
        text.Text = "E\u0301".Normalize();
        Assert.Equal(50, text.RenderedSize.X, 2);
        (text.Size, text.Vertical) = (new(200, 500), TextVertical.Bottom);
        Assert.Equal(-250, text.TextBounds.YMin, 2f);
    }

    [Fact]
    public void Lines_break_at_spaces_between_ideographs_and_in_words_only_when_they_must()
    {
        Assert.Equal(2, Text("aaa aaa", new(200, 0)).LineCount);
        Assert.Equal(150, Text("aaa   aaa", new(200, 0)).RenderedSize.X, 2);
        Assert.Equal(3, Text("aaaaaaaaaa", new(200, 0)).LineCount);
        Assert.Equal(2, Text("猫猫猫猫", new(200, 0)).LineCount);
        // No line begins with a full stop.
        Assert.Equal(3, Text("猫猫。猫", new(2 * Text("猫").RenderedSize.X, 0)).LineCount);
        var free = Text("aaa aaa", new(200, 0));
        free.Wraps = false;
        Assert.Equal(1, free.LineCount);
        (free.Wraps, free.Size, free.Margins) = (true, new(400, 0), new(0, 0, 120, 0));
        Assert.Equal(2, free.LineCount);
    }

    [Fact]
    public void A_text_takes_the_largest_size_that_fits()
    {
        var text = Text("aaaa aaaa", new(200, 240));
        (text.Fits, text.MaxSize) = (true, 300);
        Assert.Equal(100, text.ShownFontSize, 0.6);
        text.MaxSize = 50;
        Assert.Equal(50, text.ShownFontSize);
        (text.MaxSize, text.Text) = (300, "aaaaaaaa");
        Assert.Equal(50, text.ShownFontSize, 0.6);
    }

    [Fact]
    public void What_lies_above_and_below_the_letters_is_seen_and_a_new_look_at_once()
    {
        AddCamera(z: -1000);
        var text = Text("<u>É</u>");
        text.FontSize = 1000;
        Vector3 accent = new(-127, 640, 0), underline = new(100, -460, 0);
        text.Color = Color.Black;
        Assert.Equal((SKColors.Black, SKColors.Black), (ColourAt(accent), ColourAt(underline)));
        text.Color = Color.Parse("#FF0000");
        Assert.Equal((SKColors.Red, SKColors.Red), (ColourAt(accent), ColourAt(underline)));
        var beside = accent + new Vector3(50, 0, 0);
        Assert.Equal(SKColors.White, ColourAt(beside));
        text.IsBold = true;
        Assert.Equal(SKColors.Red, ColourAt(beside));
    }

    [Fact]
    public void A_big_letter_with_its_marks_stays_within_its_reach()
    {
        var letter = new SceneObject("letter").Add<GlyphRenderer>();
        (letter.Letter, letter.Height, letter.Reach) = ("É", 1000, new(-520, 580));
        Assert.True(letter.LocalBounds.Min.Y >= -520.1f && letter.LocalBounds.Max.Y <= 580.1f);
    }

    [Fact]
    public void A_big_letter_with_a_white_edge_still_fits_its_shadow()
    {
        AddCamera(z: -1000).Background = Color.Black;
        var letter = new SceneObject("letter").Add<GlyphRenderer>();
        (letter.Letter, letter.Height, letter.Reach, letter.Fill) = ("É", 1000, new(-520, 580), Color.Parse("#FF0000"));
        var (shape, beside) = (letter.LocalBounds, letter.LocalBounds.Max with { Y = 0 } + new Vector3(10, 0, 0));
        Assert.Equal(SKColors.Black, ColourAt(beside));
        letter.HasEdge = true;
        Assert.Equal(SKColors.White, ColourAt(beside));
        Assert.Equal(0, Vector3.Distance(shape.Min, letter.LocalBounds.Min) + Vector3.Distance(shape.Max, letter.LocalBounds.Max), 0.01f);
    }

    [Fact]
    public void Marks_change_the_look_and_links_are_found_under_a_finger()
    {
        var text = Text("aa <link=\"privacy\"><u>aaa</u></link> a");
        Assert.Equal(Text("aa aaa a").PreferredSize, text.PreferredSize);
        Assert.Equal("privacy", text.FindLink(new Vector3(0, 40, 0)));
        Assert.Null(text.FindLink(new Vector3(-150, 0, 0)));
        Assert.Equal(Text("aaa").PreferredSize, Text("<color=#FF0000>aaa").PreferredSize);
        Assert.Equal(300, Text("<size=200%>a<b>a</b>a</size>").PreferredSize.X);
        Assert.True(Text("a<b a>").PreferredSize.X > 150);
    }
}
