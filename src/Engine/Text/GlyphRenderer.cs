using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// One big letter, or a few, with a dark outline; without one it is a flat white shape that its colour tints: a shadow.
/// Equal letters share their drawing. The object's place is the middle of a capital's height.
/// </summary>
public sealed class GlyphRenderer : Renderer
{
    // A capital with its outline.
    private const float CapitalHeight = Typeface.Baseline + Typeface.BigOutline;

    private static readonly Dictionary<(string, Color32, Color32, bool), Artwork> Cache = [];

    private string letter = "";
    private float height = 1000;
    private Artwork? artwork;

    static GlyphRenderer() => Statics.Begin(Cache.Clear);

    [Stored]
    public string Letter
    {
        get => letter;
        set
        {
            letter = value ?? "";
            ShapeChanged();
        }
    }

    /// <summary>How high a capital letter is, outline included; others keep their proportion to it.</summary>
    [Stored]
    public float Height
    {
        get => height;
        set
        {
            height = value;
            ShapeChanged();
        }
    }

    /// <summary>How far down and up it may reach. A letter whose marks go further is drawn smaller, and moved as far as it must.</summary>
    [Stored]
    public Vector2? Reach
    {
        get => reach;
        set
        {
            reach = value;
            ShapeChanged();
        }
    }

    /// <summary>The colour of the strokes, below which the outline shows; null makes it flat and white.</summary>
    [Stored]
    public Color? Fill
    {
        get => fill;
        set
        {
            fill = value;
            ShapeChanged();
        }
    }

    [Stored]
    public Color Outline
    {
        get => outline;
        set
        {
            outline = value;
            ShapeChanged();
        }
    }

    /// <summary>Whether a white edge lies around it, as around a sticker: it stands out on any picture. Its size and place are those without the edge.</summary>
    [Stored]
    public bool HasEdge
    {
        get => hasEdge;
        set
        {
            hasEdge = value;
            ShapeChanged();
        }
    }

    private Vector2? reach;
    private Color? fill;
    private Color outline = Color.Parse("#5A2E2A");
    private bool hasEdge;

    private Artwork Artwork => artwork.Live() ?? (artwork = Find());

    // On the typeface's grid: how far the edge reaches beyond the outline, and all that lies within it.
    private float Edge => hasEdge ? (Typeface.BigEdge - Typeface.BigOutline) / 2 : 0;
    private SKRect Shape => SKRect.Inflate(Artwork.Area, -Edge, -Edge);

    private float Scale => Math.Min(height / CapitalHeight, reach is { X: var low, Y: var high } ? (high - low) / Shape.Height : float.MaxValue);

    private Rect Area
    {
        get
        {
            var (shape, scale) = (Shape, Scale);
            var area = new Rect(shape.Left * scale, -shape.Bottom * scale, shape.Width * scale, shape.Height * scale);
            return reach is { X: var low, Y: var high } ? area with { Y = Math.Max(low, Math.Min(area.Y, high - area.Height)) } : area;
        }
    }

    public override Bounds LocalBounds
    {
        get
        {
            if (letter.Length == 0) return default;
            var area = Area;
            return new(new(area.Center, 0), new(area.Size, 0));
        }
    }

    private protected override float Overhang => base.Overhang + Edge * Scale;

    internal override void Draw(in Brush brush)
    {
        if (letter.Length == 0 || Color.A <= 0) return;
        var area = Area;
        DrawQuad(brush, Rect.Around(area.Center, area.Size + new Vector2(2 * Edge * Scale)), Artwork, Transform.World);
    }

    private void ShapeChanged()
    {
        artwork = null;
        BoundsChanged();
    }

    private Artwork Find()
    {
        var key = (letter, (Color32)(fill ?? Color.White), fill is null ? default : (Color32)outline, hasEdge);
        if (!Cache.TryGetValue(key, out var cached) || cached.IsDestroyed) Cache[key] = cached = Make(letter, fill, outline, hasEdge);
        return cached;
    }

    /// <summary>Draws the letters around the middle of their width and of a capital's height.</summary>
    private static Artwork Make(string letter, Color? fill, Color outline, bool hasEdge)
    {
        var glyphs = letter.EnumerateRunes().Select(Typeface.Find).ToArray();
        const float gap = Typeface.BigGap - Typeface.Gap;
        var widest = hasEdge ? Typeface.BigEdge : Typeface.BigOutline;
        var width = glyphs.Sum(g => g.Advance + gap) - gap;
        SKRect? box = null;
        Each((g, x) =>
        {
            var b = g.Path.TightBounds;
            b.Offset(x, -Typeface.Baseline / 2);
            b.Inflate(widest / 2, widest / 2);
            box = box is { } all ? SKRect.Union(all, b) : b;
        });

        return new(box ?? default, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
            if (hasEdge) Layer(Color.White, widest);
            Layer(fill is null ? Color.White : outline, Typeface.BigOutline);
            if (fill is { } color) Layer(color, Typeface.Big);

            void Layer(Color32 c, float stroke)
            {
                paint.Color = new(c.R, c.G, c.B, c.A);
                Each((g, x) =>
                {
                    canvas.Save();
                    canvas.Translate(x, -Typeface.Baseline / 2);
                    g.Draw(canvas, paint, stroke);
                    canvas.Restore();
                });
            }
        });

        void Each(Action<Glyph, float> action)
        {
            var x = -width / 2;
            foreach (var g in glyphs)
            {
                action(g, x);
                x += g.Advance + gap;
            }
        }
    }
}
