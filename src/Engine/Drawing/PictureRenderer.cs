namespace Pexil.Engine;

/// <summary>Shows a picture, or any texture, as a flat rectangle. Without one it is a plain rectangle of its colour.</summary>
public sealed class PictureRenderer : Renderer
{
    private Texture? texture;
    private Vector2 size, pivot = new(0.5f, 0.5f);
    private bool flipX, flipY;

    /// <summary>A drawing by its address under assets/pictures.</summary>
    [Stored]
    public Picture? Picture
    {
        get => texture as Picture;
        set => Texture = value;
    }

    public Texture? Texture
    {
        get => texture;
        set
        {
            texture = value;
            BoundsChanged();
        }
    }

    /// <summary>In units. Zero is the picture's own size; if only one side is zero, it follows the other.</summary>
    [Stored]
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            BoundsChanged();
        }
    }

    /// <summary>Which point of the picture stands at the object's place, in fractions from the lower left.</summary>
    [Stored]
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            BoundsChanged();
        }
    }

    [Stored]
    public bool FlipX
    {
        get => flipX;
        set
        {
            flipX = value;
            BoundsChanged();
        }
    }

    [Stored]
    public bool FlipY
    {
        get => flipY;
        set
        {
            flipY = value;
            BoundsChanged();
        }
    }

    /// <summary>The size that is shown, before the object's scale.</summary>
    public Vector2 ShownSize
    {
        get
        {
            var ownSize = texture switch
            {
                null => new(100),
                Picture p => p.Size,
                Artwork a => new(a.Area.Width, a.Area.Height),
                var t => new Vector2(t.Width, t.Height),
            };
            if (size.X == 0 && size.Y == 0) return ownSize;
            if (size.X == 0) return new(ownSize.X / ownSize.Y * size.Y, size.Y);
            return size.Y == 0 ? new(size.X, ownSize.Y / ownSize.X * size.X) : size;
        }
    }

    public override Bounds LocalBounds
    {
        get
        {
            var shownSize = ShownSize;
            // A mirrored picture lies on the other side of its object.
            float x = FlipX ? pivot.X - 0.5f : 0.5f - pivot.X, y = FlipY ? pivot.Y - 0.5f : 0.5f - pivot.Y;
            return new(new(x * shownSize.X, y * shownSize.Y, 0), new(shownSize, 0));
        }
    }

    internal override int State => HashCode.Combine(base.State, texture?.Version);

    internal override void Draw(in Brush brush)
    {
        if (Color.A <= 0) return;
        var shownSize = ShownSize;
        var area = new Rect(-pivot.X * shownSize.X, -pivot.Y * shownSize.Y, shownSize.X, shownSize.Y);
        if (!FlipX && !FlipY)
        {
            DrawQuad(brush, area, texture, Transform.World);
            return;
        }

        var mirror = Matrix.Pose(default, Quaternion.Identity, new(FlipX ? -1 : 1, FlipY ? -1 : 1, 1));
        DrawQuad(brush, area, texture, Transform.World * mirror);
    }
}
