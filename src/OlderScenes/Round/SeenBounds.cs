namespace Pexil.OlderScenes;

/// <summary>Knows the room that an object takes in this frame and the one before.</summary>
public sealed class Puzzle_BoundsSaver : Component
{
    public Bounds lastB { get; private set; }
    public Bounds currB { get; private set; }
    public Bounds b { get; private set; }

    protected override void FirstFrame() => lastB = currB = Measure();

    protected override void Frame()
    {
        b = Measure();
        currB = lastB.With(b);
        lastB = b;
    }

    private Bounds Measure() =>
        Owner.GetAllBelow<Renderer>(inactive: false).Aggregate(new Bounds(Transform.Position, default), (all, renderer) => all.With(renderer.Bounds));
}

/// <summary>Shows those who make the game where a text lies: two boxes that they give, and the one that it takes.</summary>
public sealed class DebugTextBounds : Component
{
    public Bounds b, tb, rtb;
    public bool blue, red, green;

    protected override void FirstFrame() => rtb = Owner.Get<TextRenderer>()?.Bounds ?? default;

    protected override void Frame()
    {
        if (Device.IsDevelopment) Draw().Forget();
    }

    private async Task Draw()
    {
        await Wait.EndOfFrame(WhileAlive);
        if (Camera.Main is not { } camera) return;
        if (blue) Outline(camera, b, new(0, 0, 1));
        if (red) Outline(camera, tb, new(1, 0, 0));
        if (green) Outline(camera, rtb, new(0, 1, 0));
    }

    private static void Outline(Camera camera, Bounds box, Color color)
    {
        Vector3[] corners = [box.GetVertex(0, 0, 0), box.GetVertex(1, 0, 0), box.GetVertex(1, 1, 0), box.GetVertex(0, 1, 0)];
        for (var i = 0; i < 4; i++) Immediate.Line(camera, corners[i], corners[(i + 1) % 4], color);
    }
}
