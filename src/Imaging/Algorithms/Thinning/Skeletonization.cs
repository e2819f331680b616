namespace Pexil.Imaging;

/// <summary>
/// Takes the rims off shapes, in turns from two sides, until lines one pixel wide are left. Each place keeps the mask of its eight
/// neighbours, which only changes where a pixel goes; a border of one pixel spares all tests for the image's edge.
/// </summary>
internal sealed class Skeletonization
{
    // The corner of a stair: two neighbours at a right angle, alone or with one more beside them.
    private static readonly bool[] IsCorner = Table(mask => mask is 10 or 40 or 160 or 130 or 11 or 26 or 44 or 104 or 176 or 161 or 194 or 134);

    private static readonly bool[][] CanBeErased =
    [
        Table(mask => IsRim(mask) && (mask & 0b00101010) != 0b00101010 && (mask & 0b10101000) != 0b10101000),
        Table(mask => IsRim(mask) && (mask & 0b10001010) != 0b10001010 && (mask & 0b10100010) != 0b10100010),
    ];

    private readonly int[] neighborOffsets;
    private readonly bool[] isSet;
    private readonly byte[] neighbors;
    private readonly int[] positions;
    private readonly bool[] mayGo;
    private int count;

    private Skeletonization(Pixmap<bool> pixmap)
    {
        var stride = pixmap.Width + 2;
        neighborOffsets = [-stride - 1, -stride, -stride + 1, 1, stride + 1, stride, stride - 1, -1];
        isSet = new bool[stride * (pixmap.Height + 2)];
        neighbors = new byte[isSet.Length];
        positions = new int[pixmap.Count];
        mayGo = new bool[pixmap.Count];
        pixmap.Scan((_, x, y, value) =>
        {
            if (!value) return;
            positions[count++] = (y + 1) * stride + x + 1;
            Toggle(positions[count - 1]);
        });
    }

    public static void Skeletonize(Pixmap<bool> pixmap, bool trim, int iterations)
    {
        var shapes = new Skeletonization(pixmap);
        for (var i = 0; i != iterations && shapes.Erode(CanBeErased[i % 2]); i++) { }
        if (trim) shapes.Trim();
        pixmap.Scan((i, x, y, _) => pixmap.Pixels[i] = shapes.isSet[(y + 1) * (pixmap.Width + 2) + x + 1]);
    }

    /// <summary>One turn; tells whether it erased anything. The order in which pixels go decides what is left, so it stays as it is.</summary>
    private bool Erode(bool[] canBeErased)
    {
        // What may go is settled before the first one goes.
        for (var i = 0; i < count; i++) mayGo[i] = canBeErased[neighbors[positions[i]]];

        var erased = false;
        for (var i = count - 1; i >= 0; i--)
        {
            var position = positions[i];
            if (!isSet[position]) positions[i] = positions[--count];
            // The last of a shape stays.
            else if (mayGo[i] && neighbors[position] != 0)
            {
                Toggle(position);
                erased = true;
            }
        }

        return erased;
    }

    private void Trim()
    {
        for (var i = 0; i < isSet.Length; i++)
            if (isSet[i] && IsCorner[neighbors[i]]) Toggle(i);
    }

    /// <summary>Sets or erases a pixel and tells its neighbours, to each of whom it lies on the opposite side.</summary>
    private void Toggle(int position)
    {
        isSet[position] = !isSet[position];
        for (var side = 0; side < neighborOffsets.Length; side++) neighbors[position + neighborOffsets[side]] ^= (byte)(1 << (side + 4) % 8);
    }

    private static bool IsRim(byte mask) => PixmapMorphology.Count(mask) is >= 2 and <= 6 && PixmapMorphology.CountTransitions(mask) == 2;

    private static bool[] Table(Func<byte, bool> rule) => [.. Enumerable.Range(0, 256).Select(mask => rule((byte)mask))];
}
