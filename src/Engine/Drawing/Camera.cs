using SkiaSharp;

namespace Pexil.Engine;

/// <summary>What a camera wipes before it draws. The numbers are those that files and scripts use.</summary>
public enum CameraClear { Skybox = 1, Colour = 2, Depth = 3, Nothing = 4 }

/// <summary>
/// An orthographic camera: projects the world into the picture, and touches back into the world. Looks along +z; smaller z is nearer.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>What scenes are laid out for: half a picture's height, where nothing else is said.</summary>
    public const float UsualHalfHeight = 768;

    private static readonly List<Camera> Running = [];

    static Camera() => Statics.Begin(Running.Clear);

    /// <summary>Half the picture's height in units.</summary>
    [Stored] public float HalfHeight { get; set; } = UsualHalfHeight;

    [Stored] public float Near { get; set; } = 1;
    [Stored] public float Far { get; set; } = 20000;

    /// <summary>Cameras draw in this order, lowest first.</summary>
    [Stored] public float Depth { get; set; }

    /// <summary>One bit for each layer that is drawn.</summary>
    [Stored] public int Mask { get; set; } = -1;

    [Stored] public CameraClear Clear { get; set; } = CameraClear.Colour;
    [Stored] public Color Background { get; set; } = Color.White;

    /// <summary>The part of its frame that is drawn to, in fractions, origin lower left.</summary>
    [Stored] public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The part of the picture that the camera may use, in fractions. Where no camera draws, the main one's background goes on.</summary>
    [Stored] public Rect FrameRect { get; set; } = new(0, 0, 1, 1);

    /// <summary>Drawn to instead of the screen.</summary>
    public RenderTexture? Target { get; set; }

    private float? aspect;
    private int drawnViewHash, drawnFrame = -1;

    /// <summary>What it sees, from frame to frame.</summary>
    internal Sight Sight => field ??= new(this);

    /// <summary>Width by height; follows the viewport until it is written.</summary>
    public float Aspect
    {
        get => aspect ?? (PixelRect is { Height: > 0 } r ? r.Width / r.Height : 1);
        set => aspect = value;
    }

    public void ResetAspect() => aspect = null;

    /// <summary>The viewport in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            var size = Target is null ? Screen.Size : new Vector2(Target.Width, Target.Height);
            Vector2 frame = new(FrameRect.Width * size.X, FrameRect.Height * size.Y);
            return new(FrameRect.X * size.X + Viewport.X * frame.X, FrameRect.Y * size.Y + Viewport.Y * frame.Y, Viewport.Width * frame.X, Viewport.Height * frame.Y);
        }
    }

    /// <summary>All enabled cameras in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => Running.SortInPlace(static c => c.Depth);

    /// <summary>The enabled camera tagged "MainCamera", if there is one.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Running)
                if (camera.IsMain) return camera;
            // Objects that wake before their scene's camera can ask for it already.
            return Scenes.Active.IsLoaded ? null : Scenes.Active.Roots.SelectMany(r => r.GetAllBelow<Camera>()).FirstOrDefault(c => c.IsMain && c.IsEnabled && c.Owner.IsOn);
        }
    }

    private bool IsMain => Owner.Tag == "MainCamera";

    protected internal override void Enabled() => Running.Add(this);

    protected internal override void Disabled() => Running.Remove(this);

    protected internal override void OnMarkedDestroyed() => Running.Remove(this);

    // Conversions ---------------------------------------------------------------------------------------------------

    /// <summary>Pixels for a world length across the view.</summary>
    public float PixelsPerUnit => PixelRect.Height / (2 * HalfHeight);

    /// <summary>Pixels from the picture's lower left corner, and the distance along the view.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var view = new View(this);
        var p = world - view.Eye;
        return new(
            view.Center.X + Vector3.Dot(view.Right, p) * view.Scale.X,
            view.Center.Y + Vector3.Dot(view.Up, p) * view.Scale.Y,
            Vector3.Dot(view.Forward, p));
    }

    /// <summary>The world point under a pixel at a distance along the view.</summary>
    public Vector3 ToWorld(Vector2 pixel, float distance)
    {
        var view = new View(this);
        var p = (pixel - view.Center) / view.Scale;
        return view.Eye + view.Right * p.X + view.Up * p.Y + view.Forward * distance;
    }

    /// <summary>The world point at a distance under a point of the viewport, in fractions from its lower left.</summary>
    public Vector3 ViewportToWorld(Vector2 fraction, float distance)
    {
        var r = PixelRect;
        return ToWorld(new(r.X + fraction.X * r.Width, r.Y + fraction.Y * r.Height), distance);
    }

    /// <summary>The ray into the world under a pixel, from the near distance on.</summary>
    public Ray RayAt(Vector2 pixel) => new(ToWorld(pixel, Near), Vector3.Transform(Vector3.UnitZ, Transform.Rotation));

    /// <summary>Half the picture's width and height in units.</summary>
    public Vector2 HalfSize => new(HalfHeight * Aspect, HalfHeight);

    /// <summary>The world rectangle that the camera shows, for a camera that is not turned.</summary>
    public Rect Shown => Rect.Around(new(Transform.Position.X, Transform.Position.Y), 2 * HalfSize);

    /// <summary>Whether it looks from where it looked in the frame before.</summary>
    internal bool IsAtRest { get; private set; } = true;

    /// <summary>Called whenever the camera draws: finds out once a frame whether it has moved since it last drew.</summary>
    internal void UpdateAtRest()
    {
        if (drawnFrame == Clock.FrameNumber) return;
        var viewHash = HashCode.Combine(Transform.Version, HalfHeight, PixelRect);
        (IsAtRest, drawnViewHash, drawnFrame) = (drawnFrame == -1 || viewHash == drawnViewHash, viewHash, Clock.FrameNumber);
    }

    /// <summary>Draws once into the target now.</summary>
    public void Draw() => Painter.DrawOne(this);
}

/// <summary>A camera's placement for one drawing.</summary>
internal readonly struct View
{
    public readonly Vector3 Eye, Right, Up, Forward;
    public readonly Vector2 Center, Scale;
    private readonly float height;

    /// <summary>The pixels that it fills, from the picture's upper left corner.</summary>
    public readonly SKRectI Area;

    public View(Camera camera)
    {
        var turn = camera.Transform.Rotation;
        Eye = camera.Transform.Position;
        (Right, Up, Forward) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn));
        var r = camera.PixelRect;
        Center = r.Center;
        Scale = r.Size / (2 * camera.HalfSize);
        height = camera.Target?.Height ?? Screen.Height;
        Area = SKRectI.Ceiling(new(r.XMin, height - r.YMax, r.XMax, height - r.YMin), outwards: true);
    }

    /// <summary>Lays an area of the world over a whole canvas.</summary>
    public View(Rect area, int width, int height)
    {
        Eye = new(area.Center, 0);
        (Right, Up, Forward) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        Center = new(width / 2f, height / 2f);
        Scale = new(width / area.Width, height / area.Height);
        this.height = height;
    }

    /// <summary>The matrix from the plane z = 0 of an object's own space, y upwards, to a canvas, y downwards.</summary>
    public SKMatrix Plane(in Matrix world)
    {
        Vector3 x = world.Axis(0), y = world.Axis(1), p = world.Position - Eye;
        return new(
            Vector3.Dot(Right, x) * Scale.X, Vector3.Dot(Right, y) * Scale.X, Center.X + Vector3.Dot(Right, p) * Scale.X,
            -Vector3.Dot(Up, x) * Scale.Y, -Vector3.Dot(Up, y) * Scale.Y, height - Center.Y - Vector3.Dot(Up, p) * Scale.Y,
            0, 0, 1);
    }

    /// <summary>The pixels that a box can touch, from the upper left corner.</summary>
    public SKRectI AreaOf(in Bounds box)
    {
        // Soft edges, and images that are laid on whole pixels, reach a little further.
        const float margin = 2;
        var middle = box.Center - Eye;
        float x = Center.X + Vector3.Dot(Right, middle) * Scale.X, y = height - Center.Y - Vector3.Dot(Up, middle) * Scale.Y;
        float halfWidth = Vector3.Dot(Vector3.Abs(Right), box.Extents) * Scale.X + margin, halfHeight = Vector3.Dot(Vector3.Abs(Up), box.Extents) * Scale.Y + margin;
        // Places far beyond the picture are cut off, since whole numbers have bounds. One that is NaN, from an infinite scale, counts as far away.
        return SKRectI.Ceiling(new(Clamped(x - halfWidth), Clamped(y - halfHeight), Clamped(x + halfWidth), Clamped(y + halfHeight)), outwards: true);

        static float Clamped(float at) => float.MaxNumber(float.MinNumber(at, 100_000), -100_000);
    }
}
