using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A text in a rectangle, drawn with the game's own letters. Its sizes are right at once after a change.</summary>
public sealed class TextRenderer : Renderer
{
    // A wider one would only be a block around the text, and might take for ever to draw.
    private const float WidestOutline = 100, LeastPixels = 1.8f;

    private string text = "";
    private float fontSize = 60, minSize = 10, maxSize = 200, lineSpacing, letterSpacing, outlineWidth;
    private Vector2 size, pivot = new(0.5f, 0.5f);
    private Vector4 margins;
    private bool fits, wraps = true, isRich = true, isBold, isRightToLeft;
    private TextAlign align = TextAlign.Center;
    private TextVertical vertical = TextVertical.Middle;
    private Color outlineColor = Color.Black, drawnColor;
    private List<StyledRune>? runes;
    private TextLayout? layout;
    private Artwork? artwork;
    private Rect area;

    [Stored] public string Text { get => text; set => Set(ref text, value ?? "", isText: true); }

    /// <summary>In units; a capital letter is 0.7 of it high.</summary>
    [Stored] public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    /// <summary>Takes the largest size between the two bounds at which the text fits its rectangle.</summary>
    [Stored] public bool Fits { get => fits; set => Set(ref fits, value); }

    [Stored] public float MinSize { get => minSize; set => Set(ref minSize, value); }
    [Stored] public float MaxSize { get => maxSize; set => Set(ref maxSize, value); }

    /// <summary>The rectangle, unless a <see cref="UIRect"/> beside gives another. A side of zero is as long as the text.</summary>
    [Stored] public Vector2 Size { get => size; set => Set(ref size, value); }

    [Stored] public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>Left, top, right, bottom.</summary>
    [Stored] public Vector4 Margins { get => margins; set => Set(ref margins, value); }

    [Stored] public bool Wraps { get => wraps; set => Set(ref wraps, value); }
    [Stored] public TextAlign Align { get => align; set => Set(ref align, value); }
    [Stored] public TextVertical Vertical { get => vertical; set => Set(ref vertical, value); }

    /// <summary>More room between lines, in hundredths of the font size.</summary>
    [Stored] public float LineSpacing { get => lineSpacing; set => Set(ref lineSpacing, value); }

    /// <summary>More room between letters, in hundredths of the font size.</summary>
    [Stored] public float LetterSpacing { get => letterSpacing; set => Set(ref letterSpacing, value); }

    [Stored] public bool IsBold { get => isBold; set => Set(ref isBold, value); }

    /// <summary>Whether tags such as &lt;b&gt; are read.</summary>
    [Stored] public bool IsRich { get => isRich; set => Set(ref isRich, value, isText: true); }

    [Stored] public bool IsRightToLeft { get => isRightToLeft; set => Set(ref isRightToLeft, value); }
    [Stored] public Color OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }

    /// <summary>In hundredths of the font size, on each side of a stroke: at most as wide as the letters are high.</summary>
    [Stored] public float OutlineWidth { get => outlineWidth; set => Set(ref outlineWidth, Math.Min(value, WidestOutline)); }

    // What comes out -------------------------------------------------------------------------------------------------

    /// <summary>The size that was found to fit, or the one that was set.</summary>
    public float ShownFontSize => Layout.Size;

    public int LineCount => Layout.LineCount;

    /// <summary>The text's own width and height at its font size, with margins, if it had all the width that it wants.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            var unbroken = wraps && Room.X > 0 ? Layout : MakeLayout(Layout.Size, float.PositiveInfinity);
            return new Vector2(unbroken.Width, unbroken.Height) + new Vector2(margins.X + margins.Z, margins.Y + margins.W);
        }
    }

    /// <summary>Width and height of the lines as they stand.</summary>
    public Vector2 RenderedSize => new(Layout.Width, Layout.Height);

    /// <summary>The rectangle in the object's own space.</summary>
    public Rect Rectangle
    {
        get
        {
            var (wholeSize, pivotPoint) = (WholeSize, RectBeside?.Pivot ?? pivot);
            return new(-pivotPoint.X * wholeSize.X, -pivotPoint.Y * wholeSize.Y, wholeSize.X, wholeSize.Y);
        }
    }

    /// <summary>What can be seen of the text, in the object's own space.</summary>
    public Rect TextBounds
    {
        get
        {
            var top = Top;
            var (left, right) = (float.MaxValue, float.MinValue);
            foreach (var g in Layout.Glyphs)
            {
                left = Math.Min(left, g.X);
                right = Math.Max(right, g.X + g.Width);
            }

            return left > right ? new(0, top, 0, 0) : new(left + Left, top - Layout.Height, right - left, Layout.Height);
        }
    }

    public override Bounds LocalBounds
    {
        get
        {
            var r = Rectangle;
            return new(new(r.Center, 0), new(r.Size, 0));
        }
    }

    /// <summary>The identifier of the link under a pixel of the screen.</summary>
    public string? FindLink(Vector2 pixel, Camera camera) => FindLink(Transform.ToLocal(camera.ToWorld(pixel, 0)));

    /// <summary>The identifier of the link at a place in the object's own space.</summary>
    public string? FindLink(Vector3 local)
    {
        float x = local.X - Left, y = Top - local.Y;
        foreach (var g in Layout.Glyphs)
        {
            if (g.Style.Link is null) continue;
            var height = g.Size * Typeface.LineHeight / Typeface.Grid;
            if (x >= g.X && x <= g.X + g.Width && y <= g.Y + height * 0.25f && y >= g.Y - height * 0.75f) return g.Style.Link;
        }

        return null;
    }

    // Layout -----------------------------------------------------------------------------------------------------------

    private TextLayout Layout => layout ??= Arrange();

    private UIRect? RectBeside => Owner.Get<UIRect>();

    private Vector2 Room => RectBeside?.Rect.Size ?? size;

    private Vector2 WholeSize => new(
        Room.X > 0 ? Room.X : Layout.Width + margins.X + margins.Z,
        Room.Y > 0 ? Room.Y : Layout.Height + margins.Y + margins.W);

    private float Left => Rectangle.XMin + margins.X;

    private float Top
    {
        get
        {
            var freeHeight = Rectangle.Height - margins.Y - margins.W - Layout.Height;
            return Rectangle.YMax - margins.Y - vertical switch { TextVertical.Top => 0, TextVertical.Middle => freeHeight / 2, _ => freeHeight };
        }
    }

    private TextLayout Arrange()
    {
        var room = new Vector2(Room.X > 0 ? Room.X - margins.X - margins.Z : float.PositiveInfinity, Room.Y > 0 ? Room.Y - margins.Y - margins.W : float.PositiveInfinity);
        var width = wraps ? room.X : float.PositiveInfinity;
        var arranged = fits ? Fit(room, width) : MakeLayout(fontSize, width);
        arranged.Align(Room.X > 0 ? room.X : arranged.Width, align, isRightToLeft);
        return arranged;
    }

    private TextLayout Fit(Vector2 room, float width)
    {
        float low = minSize, high = Math.Max(minSize, maxSize);
        var best = MakeLayout(high, width);
        if (IsIn(best)) return best;
        best = MakeLayout(low, width);
        while (high - low > 0.5f)
        {
            var middle = (low + high) / 2;
            var candidate = MakeLayout(middle, width);
            if (IsIn(candidate)) (low, best) = (middle, candidate);
            else high = middle;
        }

        return best;

        bool IsIn(TextLayout l) => !l.BreaksWords && l.Width <= room.X + 0.01f && l.Height <= room.Y + 0.01f;
    }

    private TextLayout MakeLayout(float at, float width) =>
        new(runes ??= Markup.Read(text, isRich), at, width, lineSpacing, letterSpacing);

    private void Set<T>(ref T field, T value, bool isText = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (isText) runes = null;
        Rearrange();
    }

    internal void Rearrange()
    {
        layout = null;
        DropArtwork();
        BoundsChanged();
    }

    // Drawing ----------------------------------------------------------------------------------------------------------

    /// <summary>Outlines, accents and tails reach a little over the lines.</summary>
    private Rect DrawnArea
    {
        get
        {
            var margin = 0.1f * Layout.Size;
            foreach (var g in Layout.Glyphs) margin = Math.Max(margin, g.Size * 0.1f);
            margin += outlineWidth / 100 * Layout.Size;
            var textBounds = TextBounds;
            return new(textBounds.XMin - margin, Top - Layout.Height - margin * 2, textBounds.Width + margin * 2, Layout.Height + margin * 4);
        }
    }

    internal override Bounds DrawnBounds
    {
        get
        {
            if (text.Length == 0) return Bounds;
            if (artwork is null) area = DrawnArea;
            return new Bounds(new(area.Center, 0), new(area.Size, 0)).Transformed(Transform.World);
        }
    }

    internal override void Draw(in Brush brush)
    {
        if (text.Length == 0 || Color.A <= 0) return;
        var opaque = Color.WithAlpha(1);
        if (opaque != drawnColor) DropArtwork();
        drawnColor = opaque;
        artwork ??= MakeArtwork();
        // The colours are in the drawing: only their opacity is left.
        DrawQuad(brush, area, artwork, Transform.World, Color.White.WithAlpha(Color.A));
    }

    private Artwork MakeArtwork()
    {
        var glyphs = Layout.Glyphs;
        area = DrawnArea;
        var box = new SKRect(area.XMin - Left, Top - area.YMax, area.XMax - Left, Top - area.YMin);
        var (color, outline, width, bold) = (drawnColor, outlineColor, outlineWidth, isBold);
        return new(box, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
            if (width > 0)
                foreach (var g in glyphs) DrawGlyph(canvas, paint, g, outline, StrokeOf(g) + width / 100 * 2 * Typeface.Grid);
            foreach (var g in glyphs)
            {
                DrawGlyph(canvas, paint, g, g.Style.Color ?? color, StrokeOf(g));
                if (!g.Style.IsUnderlined) continue;
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeWidth = g.Size * 0.06f;
                var y = g.Y + g.Size * 0.16f;
                canvas.DrawLine(g.X, y, g.X + g.Width, y, paint);
            }
        });

        float StrokeOf(PlacedGlyph g) => bold || g.Style.IsBold ? Typeface.Bold : Typeface.Thin;
    }

    private static void DrawGlyph(SKCanvas canvas, SKPaint paint, in PlacedGlyph g, Color color, float stroke)
    {
        Color32 c = color;
        paint.Color = new(c.R, c.G, c.B, c.A);
        var scale = g.Size / Typeface.Grid;
        canvas.Save();
        canvas.Translate(g.X, g.Y - Typeface.Baseline * scale);
        canvas.Scale(scale);
        // Small letters keep strokes that can be seen.
        var leastStroke = Math.Min(LeastPixels / canvas.TotalMatrix.ScaleY, Typeface.Big);
        g.Glyph.Draw(canvas, paint, Math.Max(stroke, leastStroke));
        canvas.Restore();
    }

    private void DropArtwork()
    {
        artwork?.Destroy();
        artwork = null;
    }

    protected internal override void OnMarkedDestroyed()
    {
        base.OnMarkedDestroyed();
        DropArtwork();
    }
}
