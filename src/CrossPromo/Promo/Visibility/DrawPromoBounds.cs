namespace Pexil.CrossPromo;

/// <summary>Draws outlines over what its camera shows, for those who look for the reason why an icon does not count as seen.</summary>
public sealed class DrawPromoBounds : Component
{
    private readonly List<(Vector3[,] Outline, Color Color)> outlines = [];

    /// <summary>For this frame alone. Each row is a line from one point to another.</summary>
    public void SetParameters(Vector3[,]? newOutlines, Color newcolor)
    {
        if (newOutlines is not { Length: > 0 }) return;
        if (outlines.Count == 0) DrawAtEnd().Forget();
        outlines.Add((newOutlines, newcolor));
    }

    private async Task DrawAtEnd()
    {
        await Wait.EndOfFrame();
        if (IsRunning && Owner.Get<Camera>() is { } camera)
        {
            foreach (var (outline, color) in outlines)
                for (var row = 0; row < outline.GetLength(0); row++) Immediate.Line(camera, outline[row, 0], outline[row, 1], color);
        }

        outlines.Clear();
    }
}
