namespace Pexil.Presentation;

/// <summary>Shows across a room what a remote control has selected: a bright line all around it, which breathes.</summary>
public sealed class SelectionFrame : Component
{
    private const int CornerPoints = 8;

    private SceneObject? selected;
    private Rect startArea, shownArea;
    private Vector2 drawnSize;
    private float progress;

    public List<LineRenderer> Lines = [];

    /// <summary>The line around buttons with a BoundsObject. These stand in rows whose chosen button is golden, so it covers the golden line.</summary>
    public LineRenderer InRow = null!;

    /// <summary>In units of the picture: between a thing and the line, and the largest radius of a corner.</summary>
    public float Margin = 20, Corner = 100;

    /// <summary>How far the line breathes, and how long a breath takes.</summary>
    public float Breath = 8, BreathSeconds = 1.2f;

    /// <summary>In a row these sizes are multiplied by this, since other buttons stand close by. The line lies on the button's edge there.</summary>
    public float Thin = 0.4f;

    /// <summary>Seconds from one thing to the next.</summary>
    public float GlideSeconds = 0.15f;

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

        if (o != selected)
        {
            (startArea, progress) = (shownArea, selected is null ? 1 : 0);
            selected = o;
        }

        progress = Math.Min(progress + Clock.RealDelta / GlideSeconds, 1);
        var rowButton = o.Get<InputMTButton>() is { } button && button.BoundsObject.IsLive() && button.CalcBounds() ? button : null;
        var area = rowButton is null ? AreaIn(camera, collider) : rowButton.bounds.ToRect();
        var part = Ease.OutQuad.At(progress);
        shownArea = Rect.Around(Vector2.Lerp(startArea.Center, area.Center, part), Vector2.Lerp(startArea.Size, area.Size, part));
        // A collider with room around it belongs to something small, which may tilt: the line keeps further away.
        Draw(camera, shownArea, isThin: rowButton is not null, collider is BoxCollider box ? box.Room / 2 : 0);
    }

    private void Draw(Camera camera, Rect area, bool isThin, float room)
    {
        InRow.Owner.IsOn = isThin;
        // The line is as thick in every scene.
        var unit = (isThin ? Thin : 1) * camera.HalfHeight / Camera.UsualHalfHeight;
        var margin = isThin ? 0 : Margin + room;
        var scale = unit * camera.PixelsPerUnit;
        var visible = camera.PixelRect;
        var size = area.Size / scale
            + 2 * new Vector2(MarginFor(area.XMin - visible.XMin, visible.XMax - area.XMax), MarginFor(area.YMin - visible.YMin, visible.YMax - area.YMax));
        if (Vector2.Distance(size, drawnSize) > 0.5f)
        {
            drawnSize = size;
            var points = Outline(size / 2);
            foreach (var line in Lines) line.Points = points;
        }

        var breath = Breath * MathF.Sin((float)(Clock.RealTime / BreathSeconds % 1) * MathF.Tau);
        Transform.Position = camera.ToWorld(area.Center, camera.Near + 1);
        Transform.LocalScale = new(unit * (1 + breath / size.X), unit * (1 + breath / size.Y), 1);

        // The whole line is seen about whatever is wholly seen: near an edge of what the camera shows it lies closer.
        float MarginFor(float before, float after)
        {
            var freeSpace = Math.Min(before, after) / scale;
            return freeSpace < 0 ? margin : Math.Min(margin, freeSpace - Breath - Lines[0].Width / 2);
        }
    }

    private Vector3[] Outline(Vector2 half)
    {
        var radius = Math.Min(Corner, Math.Min(half.X, half.Y));
        var points = new Vector3[4 * CornerPoints];
        for (var i = 0; i < points.Length; i++)
        {
            // Each corner begins where the one before has ended, a quarter of a turn later.
            var (corner, step) = (i / CornerPoints, i % CornerPoints);
            var angle = (corner + step / (CornerPoints - 1f)) * MathF.PI / 2;
            var middle = (half - new Vector2(radius)) * new Vector2(corner is 0 or 3 ? 1 : -1, corner < 2 ? 1 : -1);
            points[i] = new(middle + radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle)), 0);
        }

        return points;
    }
}
