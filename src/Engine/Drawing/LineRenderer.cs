using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A line through points, of one width.</summary>
public sealed class LineRenderer : Renderer
{
    private Vector3[] points = [];
    private SKPath? path;
    private bool isLoop;

    [Stored]
    public Vector3[] Points
    {
        get => [.. points];
        set
        {
            points = [.. value];
            ShapeChanged();
        }
    }

    public int PointCount => points.Length;

    [Stored]
    public float Width
    {
        get;
        set
        {
            field = value;
            BoundsChanged();
        }
    } = 10;

    /// <summary>The colour at the start and, blended along the way, at the end; both multiplied with <see cref="Renderer.Color"/>.</summary>
    [Stored] public Color StartColor { get; set; } = Color.White;

    [Stored] public Color EndColor { get; set; } = Color.White;

    [Stored]
    public bool IsLoop
    {
        get => isLoop;
        set
        {
            isLoop = value;
            ShapeChanged();
        }
    }

    /// <summary>Above 0 the corners are round.</summary>
    [Stored] public int CornerVertices { get; set; }

    /// <summary>Above 0 the ends are round.</summary>
    [Stored] public int CapVertices { get; set; }

    /// <summary>The points stand in the world, not in the object's own space.</summary>
    [Stored] public bool UsesWorld { get; set; }

    public Vector3 GetPoint(int index) => points[index];

    public override Bounds LocalBounds
    {
        get
        {
            Bounds? bounds = null;
            foreach (var p in points)
            {
                var local = UsesWorld ? Transform.ToLocal(p) : p;
                bounds = bounds?.With(local) ?? new Bounds(local, default);
            }

            return bounds is { } b ? b with { Size = b.Size + new Vector3(Width, Width, 0) } : default;
        }
    }

    // Mitred corners reach twice the width beyond their points.
    private protected override float Overhang => points.Length > 2 && CornerVertices == 0 ? 1.5f * Width : 0;

    internal override int State => HashCode.Combine(base.State, Width, StartColor, EndColor, CornerVertices, CapVertices);

    internal override void Draw(in Brush brush)
    {
        if (points.Length < 2 || Width <= 0) return;
        brush.Enter(UsesWorld ? Matrix.Identity : Transform.World, flipped: false);
        path ??= MakePath();
        var paint = LookOf(0).Flat(StartColor == EndColor ? StartColor : Color.White);
        paint.IsStroke = true;
        paint.StrokeWidth = Width;
        paint.StrokeJoin = CornerVertices > 0 ? SKStrokeJoin.Round : SKStrokeJoin.Miter;
        paint.StrokeCap = CapVertices > 0 ? SKStrokeCap.Round : SKStrokeCap.Butt;
        if (StartColor == EndColor)
        {
            brush.Canvas.DrawPath(path, paint);
            return;
        }

        Color32 a = StartColor, b = EndColor;
        var (first, last) = (points[0], points[^1]);
        using var blend = SKShader.CreateLinearGradient(new(first.X, first.Y), new(last.X, last.Y),
            [new(a.R, a.G, a.B, a.A), new(b.R, b.G, b.B, b.A)], SKShaderTileMode.Clamp);
        paint.Shader = blend;
        brush.Canvas.DrawPath(path, paint);
        paint.Shader = null;
    }

    private SKPath MakePath()
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0].X, points[0].Y);
        for (var i = 1; i < points.Length; i++) builder.LineTo(points[i].X, points[i].Y);
        if (IsLoop) builder.Close();
        return builder.Detach();
    }

    private void ShapeChanged()
    {
        path?.Dispose();
        path = null;
        BoundsChanged();
    }
}
