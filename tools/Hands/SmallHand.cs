using System.Numerics;
using Pexil.Engine;
using Pexil.Foundation;
using Pexil.Presentation;

namespace Pexil.Tools;

/// <summary>A child's hand: it lands beside what it aims at, slips while it presses, and lets go where a thing roughly belongs.</summary>
internal sealed class SmallHand(int seed)
{
    // In pixels of a window 1280 wide; 50 of them are a centimetre on a tablet.
    private const float Beside = 60, LeastSlip = 15, MostSlip = 40;

    // In units of the world, a frame.
    private const float Speed = 60;

    private const long Finger = 1;

    private readonly Random chance = new(seed);

    public static void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++) Stage.Step(1 / 60.0);
    }

    /// <summary>Where the main camera shows a place, in pixels of the window.</summary>
    public static Vector2 Pixel(Vector2 place) => Camera.Main!.ToScreen(new(place, 0)).To2D();

    /// <summary>No finger is felt beside the screen.</summary>
    public static Vector2 InPicture(Vector2 pixel) => Vector2.Clamp(pixel, Vector2.One, Screen.Size - Vector2.One);

    public float Between(float least, float most) => least + (most - least) * chance.NextSingle();

    /// <summary>Any place in a rectangle.</summary>
    public Vector2 Within(Rect area) => new(Between(area.XMin, area.XMax), Between(area.YMin, area.YMax));

    /// <summary>Any one of several.</summary>
    public T One<T>(IReadOnlyList<T> several) => several[chance.Next(several.Count)];

    /// <summary>A step in any direction.</summary>
    public Vector2 Away(float least, float most)
    {
        var (way, distance) = (Between(0, 2 * MathF.PI), MathF.Sqrt(Between(least * least, most * most)));
        return distance * new Vector2(MathF.Cos(way), MathF.Sin(way));
    }

    /// <summary>Where a thing that can be touched has its middle, in pixels of the window.</summary>
    public static Vector2 MiddleOf(Component thing) => SelectionFrame.AreaOf(thing.Owner.Need<Collider>()).Center;

    /// <summary>A press as a grown-up does it.</summary>
    public static void PressExactly(Component thing)
    {
        Touches.Press(Finger, MiddleOf(thing));
        Frames(4);
        Touches.Release(Finger);
        Frames(2);
    }

    /// <summary>A press aimed at a pixel, with the slip of a finger that is not lifted straight.</summary>
    public void Press(Vector2 pixel)
    {
        var (from, slip, frames) = (pixel + Away(0, Beside), Away(LeastSlip, MostSlip), (int)Between(4, 15));
        Touches.Press(Finger, InPicture(from));
        for (var i = 1; i <= frames; i++)
        {
            Frames();
            Touches.Move(Finger, InPicture(from + slip * i / frames));
        }

        Frames();
        Touches.Release(Finger);
        Frames(2);
    }

    /// <summary>Drags what lies at a place of the world, quickly, and lets it go at another one, which is asked for once something may be caught.</summary>
    public static void Carry(Vector2 from, Func<Vector2?> to)
    {
        Touches.Press(Finger, Pixel(from));
        Frames(3);
        var end = to() ?? from;
        while (from != end)
        {
            var way = end - from;
            from = way.Length() <= Speed ? end : from + Vector2.Normalize(way) * Speed;
            Touches.Move(Finger, Pixel(from));
            Frames();
        }

        Touches.Release(Finger);
        Frames(3);
    }
}
