using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>What one camera sees in a frame, in drawing order, and where that differs from the frame before.</summary>
internal sealed class Sight(Camera camera)
{
    // In units. Things exactly at the camera's near or far distance are drawn, also if they are off by a rounding error.
    private const float Tolerance = 0.01f;

    // A thing is drawn anew when it has moved by so many pixels since it was drawn last. One that breathes or drifts takes several frames
    // for that. With a quarter of a pixel it would visibly jerk.
    public const float Unseen = 0.125f;

    // The things in a crop may together cover its rectangle so many times. Those beyond that are not drawn: a pack from outside with
    // thousands of them would slow the game down.
    private const float MostLayers = 15;

    // Made once, not in each frame.
    private readonly Action<Component> tellDrawing = c => c.BeforeDraw(camera);

    private readonly Dictionary<Crop, float> layers = [];
    private List<Seen> things = [], lastThings = [];
    private int state;

    public View View { get; private set; }

    public ReadOnlySpan<Seen> Things => CollectionsMarshal.AsSpan(things);

    /// <summary>Looks anew. <paramref name="changes"/> gets the places that no longer look as they did at the last call.</summary>
    public void Update(IReadOnlyList<Renderer> renderers, Changes? changes = null)
    {
        (things, lastThings) = (lastThings, things);
        things.Clear();
        var lastArea = View.Area;
        View = new(camera);
        camera.UpdateAtRest();
        Collect(renderers, changes is not null);
        if (changes is not null) Compare(changes, lastArea);
    }

    private void Collect(IReadOnlyList<Renderer> renderers, bool compares)
    {
        var view = View;
        var half = camera.HalfSize;
        layers.Clear();
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            var owner = renderer.Owner;
            if ((camera.Mask >> owner.Layer & 1) == 0 || !renderer.IsRunning) continue;
            if (owner.HearsDrawing) owner.TellDrawing(tellDrawing);
            var distance = Vector3.Dot(view.Forward, renderer.Transform.Position - view.Eye);
            if (!(distance >= camera.Near - Tolerance && distance <= camera.Far + Tolerance)) continue;
            var bounds = renderer.Bounds;
            var middle = bounds.Center - view.Eye;
            // The sum of all sides is more than the box takes in any direction.
            var reach = (bounds.Size.X + bounds.Size.Y + bounds.Size.Z) / 2;
            if (MathF.Abs(Vector3.Dot(view.Right, middle)) > half.X + reach || MathF.Abs(Vector3.Dot(view.Up, middle)) > half.Y + reach) continue;
            renderer.UpdateAtRest();
            var area = view.AreaOf(renderer.DrawnBounds);
            SKRectI? cropArea = null;
            if (Crop.Around(owner) is { } crop)
            {
                var fullArea = view.AreaOf(crop.Bounds);
                area = SKRectI.Intersect(area, fullArea);
                var covered = layers.GetValueOrDefault(crop) + renderer.Layers * area.Width * area.Height / ((float)fullArea.Width * fullArea.Height);
                if (!(covered <= MostLayers)) continue;
                (layers[crop], cropArea) = (covered, fullArea);
            }

            things.Add(new(renderer, distance, owner.TreeNumber, i)
            {
                Area = area,
                Crop = cropArea,
                State = compares ? HashCode.Combine(renderer.IsAtRest, renderer.State, cropArea) : 0,
                Place = compares ? view.Plane(renderer.Transform.World) : default,
            });
        }

        var items = CollectionsMarshal.AsSpan(things);
        for (var i = 1; i < items.Length; i++)
        {
            if (Seen.Compare(items[i - 1], items[i]) <= 0) continue;
            items.Sort(Seen.Compare);
            break;
        }
    }

    private void Compare(Changes changes, SKRectI lastArea)
    {
        var newState = HashCode.Combine(camera.Transform.Version, camera.HalfHeight, camera.PixelRect, camera.IsAtRest, camera.Clear, camera.Background);
        if (newState != state)
        {
            changes.Add(lastArea);
            changes.Add(View.Area);
        }

        state = newState;

        // What came or went lies between what is there in both frames.
        Span<Seen> previous = CollectionsMarshal.AsSpan(lastThings), current = CollectionsMarshal.AsSpan(things);
        var common = Math.Min(previous.Length, current.Length);
        var sameAtStart = 0;
        while (sameAtStart < common && Matches(previous[sameAtStart], ref current[sameAtStart])) sameAtStart++;
        var sameAtEnd = 0;
        while (sameAtEnd < common - sameAtStart && Matches(previous[^(sameAtEnd + 1)], ref current[^(sameAtEnd + 1)])) sameAtEnd++;
        foreach (ref readonly var thing in previous[sameAtStart..^sameAtEnd]) changes.Add(thing.Area);
        foreach (ref readonly var thing in current[sameAtStart..^sameAtEnd]) changes.Add(thing.Area);

        bool Matches(in Seen earlier, ref Seen thing)
        {
            if (earlier.Renderer != thing.Renderer) return false;
            if (earlier.State == thing.State && !HasMoved(earlier.Place, thing.Place, thing.Area))
            {
                thing = thing with { Place = earlier.Place };
                return true;
            }

            changes.Add(earlier.Area);
            changes.Add(thing.Area);
            // What moves fast may be drawn up to half a pixel off. Should it be slow by the next frame, that must not stay.
            if (HasMoved(earlier.Place, thing.Place, thing.Area, 1)) thing = thing with { State = ~thing.State };
            return true;
        }
    }

    /// <summary>Whether any of a thing's pixels would be drawn visibly elsewhere now.</summary>
    internal static bool HasMoved(in SKMatrix from, in SKMatrix to, SKRectI area, float tolerance = Unseen)
    {
        if (from == to) return false;
        if (!to.TryInvert(out var inverse)) return true;
        // The matrix from each pixel now back to where it was drawn.
        var shift = from.PreConcat(inverse);
        // NaN counts as moved, too.
        return !(Farthest(shift.ScaleX - 1, shift.SkewX, shift.TransX) <= tolerance && Farthest(shift.SkewY, shift.ScaleY - 1, shift.TransY) <= tolerance);

        float Farthest(float x, float y, float offset) =>
            MathF.Abs(x * area.MidX + y * area.MidY + offset) + (MathF.Abs(x) * area.Width + MathF.Abs(y) * area.Height) / 2;
    }
}

/// <summary>One thing that a camera sees.</summary>
internal readonly record struct Seen(Renderer Renderer, float Distance, int TreeNumber, int Index)
{
    /// <summary>Far things first, and of equally far ones the later in the tree on top.</summary>
    public static readonly Comparison<Seen> Compare = static (a, b) =>
    {
        var order = b.Distance.CompareTo(a.Distance);
        if (order == 0) order = a.TreeNumber.CompareTo(b.TreeNumber);
        return order != 0 ? order : a.Index.CompareTo(b.Index);
    };

    /// <summary>The pixels that the thing can cover, from the picture's upper left corner.</summary>
    public SKRectI Area { get; init; }

    /// <summary>The pixels of the <see cref="Engine.Crop"/> around it, if there is one.</summary>
    public SKRectI? Crop { get; init; }

    /// <summary>A hash of all that the thing's look rests on, but for its place.</summary>
    public int State { get; init; }

    /// <summary>The matrix by which the thing was last drawn, from its own plane to the picture's pixels.</summary>
    public SKMatrix Place { get; init; }
}
