namespace Pexil.Presentation;

/// <summary>Shows across a room what a remote control has selected: a bright line around all that is seen of it, which breathes.</summary>
public sealed class SelectionFrame : Component
{
    private const int CornerPoints = 12;

    // In units of the world: keys so close to each other are a row.
    private const float Close = 12;

    private SceneObject? selected;
    private Rect lastPlace, area;
    private Vector2 drawnSize;
    private float secondsSelected, margin;
    private bool isRound;

    public List<LineRenderer> Lines = [];

    /// <summary>The line on the edge of a key in a row. The chosen key is often golden there, so this line is not.</summary>
    public LineRenderer InRow = null!;

    /// <summary>In units of the picture: from the middle of the line to where it ends when it breathes out, and the radius of a thing's corners.</summary>
    public float HalfWidth = 27, Corner = 45;

    /// <summary>The line and its sizes are smaller by this in a row, and around round buttons: these stand near the picture's edge.</summary>
    public float Thin = 0.55f;

    /// <summary>How far the line breathes to each side, and how long a breath takes.</summary>
    public float Breath = 3, BreathSeconds = 1.2f;

    /// <summary>How long the line takes to another thing, and how slowly it then follows a wave or a hop: it is calm while a friend moves.</summary>
    public float GlideSeconds = 0.15f, CalmSeconds = 2;

    /// <summary>What a collider covers, in the picture's pixels; some of it may lie beyond the edge.</summary>
    public static Rect AreaOf(Collider collider) => CameraOf(collider) is { } camera ? AreaIn(camera, collider) : default;

    /// <summary>The camera that shows the middle of a collider, of several the one that draws last; else the main one.</summary>
    public static Camera? CameraOf(Collider collider)
    {
        var middle = collider.Bounds.Center;
        var cameras = Camera.All;
        for (var i = cameras.Count - 1; i >= 0; i--)
        {
            if (cameras[i] is { Target: null } camera && (camera.Mask >> collider.Owner.Layer & 1) != 0 && camera.PixelRect.Contains(camera.ToScreen(middle).To2D()))
                return camera;
        }

        return Camera.Main;
    }

    private static Rect AreaIn(Camera camera, Collider collider)
    {
        var box = collider.Bounds;
        return Rect.FromMinMax(camera.ToScreen(box.Min).To2D(), camera.ToScreen(box.Max).To2D());
    }

    /// <summary>Once a frame, after all things have moved.</summary>
    public void Follow(SceneObject? o)
    {
        Owner.IsOn = o is not null;
        if (o?.Need<Collider>() is not { } collider || CameraOf(collider) is not { } camera)
        {
            selected = null;
            return;
        }

        var place = AreaIn(camera, collider);
        var seen = o.Get<InputMTButton>() is { } button && button.CalcBounds() ? button.bounds.ToRect() : place;
        if (o == selected)
        {
            // The line goes where the thing goes, and grows with it.
            var growth = place.Height / lastPlace.Height;
            area = Rect.Around(place.Center + (area.Center - lastPlace.Center) * growth, area.Size * growth);
        }
        else
        {
            if (selected is null) area = seen;
            secondsSelected = 0;
            ChooseLine(collider, seen.Size / camera.PixelsPerUnit);
        }

        (selected, lastPlace) = (o, place);
        // A present is selected while it still bounces: the line soon finds where it comes to rest, and grows calm by and by.
        var delay = secondsSelected < GlideSeconds ? GlideSeconds - secondsSelected : Math.Min(secondsSelected / 2, CalmSeconds);
        var part = Math.Min(Clock.RealDelta / delay, 1);
        secondsSelected += Clock.RealDelta;
        area = Rect.Around(Vector2.Lerp(area.Center, seen.Center, part), Vector2.Lerp(area.Size, seen.Size, part));
        Draw(camera);
    }

    private void ChooseLine(Collider collider, Vector2 size)
    {
        // A button or a card has a picture that fills it. What has none leans and hops: there the line is farther away.
        var face = collider.Owner.GetAllBelow<PictureRenderer>(inactive: false).FirstOrDefault(p => Vector2.Distance(p.Bounds.Size.To2D(), size) < 1)?.Texture;
        // A circle begins 0.146 of its width away from the corners.
        isRound = face?.Sample(new Vector2(0.14f * Math.Min(size.X, size.Y)) / size).A < 0.5f;
        var isInRow = RemoteControl.Reachable.Any(o => o.Live()?.Get<Collider>() is { } other && other != collider && IsBeside(other, collider));
        foreach (var line in Lines) line.Owner.IsOn = (line == InRow) == isInRow;
        margin = isInRow ? Breath : face is null ? 1.5f * HalfWidth : HalfWidth;
        drawnSize = default;
    }

    private static bool IsBeside(Collider a, Collider b) => a.Transform.Parent == b.Transform.Parent
        && Vector3.Abs(a.Bounds.Center - b.Bounds.Center) - (a.Bounds.Size + b.Bounds.Size) / 2 is { X: < Close, Y: < Close };

    private void Draw(Camera camera)
    {
        // The line is as thick in every scene.
        var unit = camera.HalfHeight / Camera.UsualHalfHeight * (isRound || InRow.Owner.IsOn ? Thin : 1);
        var pixels = unit * camera.PixelsPerUnit;
        var (low, high, half) = (area.Min() / pixels, area.Max() / pixels, new Vector2(HalfWidth));
        // All of it lies within the picture, and a ring lies evenly around its button.
        var (lowest, highest) = (camera.PixelRect.Min() / pixels + half, camera.PixelRect.Max() / pixels - half);
        var room = Vector2.Min(low - lowest, highest - high);
        var beside = new Vector2(isRound ? Math.Min(margin, Math.Min(room.X, room.Y)) : margin);
        (low, high) = (Vector2.Max(low - beside, lowest), Vector2.Min(high + beside, highest));
        var size = high - low;
        // While a friend waves the points are not set anew in each frame.
        if (Vector2.Distance(size, drawnSize) > Breath)
        {
            drawnSize = size;
            var points = Outline(size / 2, isRound ? float.MaxValue : Corner + margin);
            foreach (var line in Lines) line.Points = points;
        }

        var breath = Breath * MathF.Sin((float)(Clock.RealTime / BreathSeconds % 1) * MathF.Tau);
        Transform.Position = camera.ToWorld((low + high) / 2 * pixels, camera.Near + 1);
        Transform.LocalScale = new((size + new Vector2(2 * breath)) / drawnSize * unit, 1);
    }

    private static Vector3[] Outline(Vector2 half, float corner)
    {
        var radius = Math.Min(corner, Math.Min(half.X, half.Y));
        var points = new Vector3[4 * CornerPoints];
        for (var i = 0; i < points.Length; i++)
        {
            // Each corner begins where the one before has ended, a quarter of a turn later.
            var (turn, step) = (i / CornerPoints, i % CornerPoints);
            var angle = (turn + step / (CornerPoints - 1f)) * MathF.PI / 2;
            var middle = (half - new Vector2(radius)) * new Vector2(turn is 0 or 3 ? 1 : -1, turn < 2 ? 1 : -1);
            points[i] = new(middle + radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle)), 0);
        }

        return points;
    }
}
