namespace Pexil.Presentation;

/// <summary>Shows across a room what a remote control has selected: a bright line around all that is seen of it, which breathes.</summary>
public sealed class SelectionFrame : Component
{
    private const int CornerPoints = 12;

    // How far the drawn line is stretched before its points are set anew.
    private const float Stretch = 0.03f;

    // In units of the world. Buttons so close to each other are a row; what overlaps by more lies before the other or behind it.
    private const float Close = 12, Overlap = 8;

    // Who is farther away, in the same units, is no neighbour.
    private const float Far = 200;

    private SceneObject? selected;
    private PictureRenderer? shownGround;
    private Rect startArea, shownArea;
    private Vector4 reach;
    private Vector2 room, outlineSize;
    private float progress, roundness;

    public List<LineRenderer> Lines = [];

    /// <summary>The line around a button in a close row. The chosen one is often golden there, so this line is not.</summary>
    public LineRenderer InRow = null!;

    /// <summary>
    /// In units of the picture: the radius of a corner around what has no ground with corners of its own, and how much farther away the line is
    /// there. Such things lean to one side, or stretch.
    /// </summary>
    public float Corner = 60, Slack = 12;

    /// <summary>How far the line breathes to each side, and how long a breath takes.</summary>
    public float Breath = 4, BreathSeconds = 1.2f;

    /// <summary>Where there is little room beside a thing the line is thinner, down to the first part of its width; in a close row it has the second.</summary>
    public float Thin = 0.65f, ThinInRow = 0.5f;

    /// <summary>Seconds from one thing to the next.</summary>
    public float GlideSeconds = 0.15f;

    /// <summary>How soon the line makes way for what a thing puts out, and comes back: slowly, so that it does not wave with a friend or hop with a box.</summary>
    public float YieldSeconds = 1.5f, ReturnSeconds = 3;

    /// <summary>What the whole line takes up beside a thing, in units of the picture, with a little air.</summary>
    private float FullRoom => Lines[0].Width + 2 * Breath + 4;

    /// <summary>What a collider covers, in the picture's pixels; some of it may lie beyond the edge.</summary>
    public static Rect AreaOf(Collider collider) => CameraOf(collider) is { } camera ? AreaIn(camera, collider.Bounds) : default;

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

    private static Rect AreaIn(Camera camera, in Bounds box) => Rect.FromMinMax(camera.ToScreen(box.Min).To2D(), camera.ToScreen(box.Max).To2D());

    /// <summary>Once a frame, after all things have moved.</summary>
    public void Follow(SceneObject? o)
    {
        Owner.IsOn = o is not null;
        if (o?.Need<Collider>() is not { } collider || CameraOf(collider) is not { } camera)
        {
            selected = null;
            return;
        }

        // The line is as thick in every scene.
        var unit = camera.HalfHeight / Camera.UsualHalfHeight;
        var seen = SeenThing.BoundsOf(collider, out var ground);
        var newRoom = Vector2.Min(RoomAround(collider, seen, out var isInRow) / unit, new(FullRoom + 2 * Slack));
        // What has no ground of its own has its place in the row.
        if (isInRow && ground is null) seen = seen.With(collider.Bounds);
        // The thing's own place keeps still when it waves, and its scale grows with it.
        var (place, scale) = (o.Transform.Position, Math.Max(Math.Abs(o.Transform.WorldScale.Y), 0.01f));
        var newReach = new Vector4((place - seen.Min).To2D(), seen.Max.X - place.X, seen.Max.Y - place.Y) / scale;
        // A choice that is made can get another ground.
        if (o != selected || ground != shownGround)
        {
            (startArea, progress) = (shownArea, selected is null ? 1 : 0);
            (selected, shownGround, reach, room, outlineSize) = (o, ground, newReach, newRoom, default);
            roundness = ground is null ? 0 : SeenThing.RoundnessOf(ground);
        }

        progress = Math.Min(progress + Clock.RealDelta / GlideSeconds, 1);
        for (var axis = 0; axis < 2; axis++) room[axis] = Approach(room[axis], newRoom[axis], yields: newRoom[axis] < room[axis]);
        for (var side = 0; side < 4; side++) reach[side] = Approach(reach[side], newReach[side], yields: newReach[side] > reach[side]);
        var (part, r) = (Ease.OutQuad.At(progress), reach * scale);
        var area = AreaIn(camera, Bounds.FromMinMax(place - new Vector3(r.X, r.Y, 0), place + new Vector3(r.Z, r.W, 0)));
        shownArea = Rect.Around(Vector2.Lerp(startArea.Center, area.Center, part), Vector2.Lerp(startArea.Size, area.Size, part));
        Draw(camera, shownArea, unit * camera.PixelsPerUnit, isInRow);
    }

    private float Approach(float value, float goal, bool yields) => value + (goal - value) * Math.Min(Clock.RealDelta / (yields ? YieldSeconds : ReturnSeconds), 1);

    /// <summary>To the nearest neighbour beside a thing, and to the nearest above or below, in units of the world.</summary>
    private static Vector2 RoomAround(Collider collider, in Bounds seen, out bool isInRow)
    {
        var room = new Vector2(float.MaxValue);
        isInRow = false;
        // What runs about passes others all the time.
        if (collider is BoxCollider { Room: > 0 }) return room;
        var others = RemoteControl.Reachable;
        for (var i = 0; i < others.Count; i++)
        {
            if (others[i] == collider.Owner || others[i].Live()?.Get<Collider>() is not { } other) continue;
            var touchGap = Gap(collider.Bounds, other.Bounds);
            if (Math.Max(touchGap.X, touchGap.Y) is < -Overlap or > Far) continue;
            isInRow |= touchGap is { X: < Close, Y: < Close } && other.Transform.Parent == collider.Transform.Parent;
            // A friend who leans over does not push the line away.
            var gap = Gap(seen, SeenThing.Common(SeenThing.BoundsOf(other, out _), other.Bounds));
            var axis = gap.X > gap.Y ? 0 : 1;
            room[axis] = Math.Min(room[axis], Math.Max(gap[axis], 0));
        }

        return room;
    }

    private static Vector2 Gap(in Bounds a, in Bounds b) => (Vector3.Abs(a.Center - b.Center) - (a.Size + b.Size) / 2).To2D();

    private void Draw(Camera camera, Rect area, float unit, bool isInRow)
    {
        InRow.Owner.IsOn = isInRow;
        foreach (var line in Lines)
            if (line != InRow) line.Owner.IsOn = !isInRow;
        var visible = camera.PixelRect;
        var atEdge = Math.Min(Math.Min(area.XMin - visible.XMin, visible.XMax - area.XMax), Math.Min(area.YMin - visible.YMin, visible.YMax - area.YMax)) / unit;
        // What is only partly in the picture needs no room at its edge.
        if (atEdge < 0) atEdge = FullRoom;
        var scale = unit * (isInRow ? ThinInRow : Math.Clamp(Math.Min(atEdge, Math.Min(room.X, room.Y)) / FullRoom, roundness == 1 ? ThinInRow : Thin, 1));
        var beside = FullRoom / 2 * scale;
        // Midway to a neighbour who stands close by.
        var margin = Vector2.Min(room / 2 * unit, new(shownGround is null ? beside + Slack * unit : beside));
        // What is round stays round, and a key in a row has the same edge all around.
        if (roundness == 1 || isInRow) margin = new(Math.Clamp(atEdge * unit - beside, 0, Math.Min(margin.X, margin.Y)));
        // The whole line is seen about whatever is wholly seen.
        var (low, high) = (area.Min(), area.Max());
        low = Vector2.Max(low - margin, Vector2.Min(low, visible.Min() + new Vector2(beside)));
        high = Vector2.Min(high + margin, Vector2.Max(high, visible.Max() - new Vector2(beside)));
        var size = (high - low) / scale;
        if (Vector2.Abs(size / outlineSize - Vector2.One) is not { X: < Stretch, Y: < Stretch })
        {
            outlineSize = size;
            var corner = shownGround is null ? Corner * unit : roundness * Math.Min(area.Width, area.Height) / 2 + Math.Min(margin.X, margin.Y);
            var points = Outline(size / 2, corner / scale);
            foreach (var line in Lines) line.Points = points;
        }

        var breath = Breath * MathF.Sin((float)(Clock.RealTime / BreathSeconds % 1) * MathF.Tau);
        Transform.Position = camera.ToWorld((low + high) / 2, camera.Near + 1);
        Transform.LocalScale = new((size + new Vector2(2 * breath)) / outlineSize * scale / camera.PixelsPerUnit, 1);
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
