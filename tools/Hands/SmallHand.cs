using System.Numerics;
using Pexil.Engine;
using Pexil.Presentation;
using static Pexil.Testing.GameTest;

namespace Pexil.Tools;

/// <summary>A child's hand: it lands beside what it aims at, slips while it presses, and lets go where a thing roughly belongs.</summary>
internal sealed class SmallHand(int seed)
{
    public const long Finger = 1;

    // In pixels of a window 1280 wide; 50 of them are a centimetre on a tablet.
    private const float Beside = 60, LeastSlip = 15, MostSlip = 40;

    private readonly Random chance = new(seed);

    /// <summary>No finger is felt beside the screen.</summary>
    public static Vector2 InPicture(Vector2 pixel) => Vector2.Clamp(pixel, Vector2.One, Screen.Size - Vector2.One);

    /// <summary>Where a thing that can be touched has its middle, in pixels of the window.</summary>
    public static Vector2 MiddleOf(Component thing) => SelectionFrame.AreaOf(thing.Owner.Need<Collider>()).Center;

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

    /// <summary>A press aimed at a thing, with the slip of a finger that is not lifted straight.</summary>
    public void Press(Component thing)
    {
        var (from, slip, frames) = (MiddleOf(thing) + Away(0, Beside), Away(LeastSlip, MostSlip), (int)Between(4, 15));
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
}
