namespace Pexil.ParentMenus;

/// <summary>A knob that can only be drawn along a line, from its start to its end. Let go before, it slips back.</summary>
public sealed class ParentalGateShapeSwipe : Component
{
    private const float ForegroundZ = -0.01f;

    private Camera? mainCamera;
    private LineRenderer? backgroundShape, foregroundShape;
    private List<Vector3> vertices = [];
    private SwipePath pathData = null!;
    private bool isSwiping, isPaused;
    private float radius;

    public ButtonWidget Knob = null!;

    /// <summary>The line as the template has it. The two lines that are drawn take its points, width and ends.</summary>
    public LineRenderer Shape = null!;

    /// <summary>Part of the way that is lost in each second in which nobody holds the knob.</summary>
    public float ProgressDecay = 1;

    /// <summary>How far the knob moves in a step, in its radii.</summary>
    public float MaxRange = 1;

    /// <summary>How strongly a finger that is further away is held back.</summary>
    public float RangePower = 1;

    /// <summary>Steps of the knob in a frame.</summary>
    public int UpdateIterations = 1;

    /// <summary>Length of the line's pieces, in pixels.</summary>
    public float DetailSize = 1;

    /// <summary>Width of the traced part, as a part of the line's.</summary>
    public float ForegroundScale = 1;

    public Color BackgroundColor = new(0.5f, 0.5f, 0.5f), ForegroundColor = new(1, 0.922f, 0.016f);

    /// <summary>Makes the line a regular polygon, closed from three corners on.</summary>
    public bool OverwriteShape;

    public int GenerateVertexCount;
    public float GenerateRadius;

    /// <summary>At the line's end the knob lets go by itself.</summary>
    public bool ReleaseMouseOnSuccess = true;

    /// <summary>The knob was let go.</summary>
    public event Action<ParentalGateShapeSwipe>? SwipeFinished;

    /// <summary>The part of the line that is traced.</summary>
    public float Progress { get; set; }

    public void Enable(bool value)
    {
        Knob.EnableTouch(value);
        isPaused = !value;
    }

    public void OnMousePress() => isSwiping = true;

    public void OnMouseRelease()
    {
        if (!isSwiping) return;
        isSwiping = false;
        SwipeFinished?.Invoke(this);
    }

    protected override void Wake()
    {
        Knob.MouseDown += _ => OnMousePress();
        Knob.MouseUp += _ => OnMouseRelease();
        if (OverwriteShape) GenerateShape();
    }

    protected override void Enabled()
    {
        mainCamera = Camera.Main;
        float width = Shape.Width, foregroundWidth = width * ForegroundScale;
        backgroundShape = InitializeShape(backgroundShape, "Background", width, BackgroundColor, 0);
        foregroundShape = InitializeShape(foregroundShape, "Foreground", foregroundWidth, ForegroundColor, ForegroundZ);
        radius = Math.Max(width, foregroundWidth) / 2;
        (Progress, isSwiping) = (0, false);

        var pixel = mainCamera?.GetPixelSize(Transform, 0) ?? Vector2.One;
        vertices = SwipePath.Resample(GetVertices(Shape), Math.Max(pixel.X, pixel.Y) * DetailSize);
        pathData = new(vertices);
        SetKnobPosition(pathData.Start);
        backgroundShape.Points = [.. vertices];
        foregroundShape.Points = [];
    }

    protected override void Frame()
    {
        if (isPaused) return;
        if (!isSwiping)
        {
            DecayKnobProgress();
            return;
        }

        if (FindPointer() is not { } pointer) return;
        for (var i = 0; i < UpdateIterations; i++) UpdateKnobProgress(pointer);
        ShowProgress();
        if (ReleaseMouseOnSuccess && Progress >= 1) OnMouseRelease();
    }

    /// <summary>Where the pointer lies on the plane of the line.</summary>
    private Vector2? FindPointer()
    {
        if (!mainCamera.IsLive()) return null;
        var ray = mainCamera.RayAt(InputMT.mousePosition.To2D());
        var origin = Transform.ToLocal(ray.Origin);
        var direction = Transform.ToLocal(ray.At(1)) - origin;
        if (direction.Z == 0) return null;
        return (origin - direction * (origin.Z / direction.Z)).To2D();
    }

    private void UpdateKnobProgress(Vector2 target)
    {
        var knob = Knob.Transform.LocalPosition.To2D();
        var distance = Vector2.Distance(target, knob) / (radius * MaxRange);
        if (distance > 1) target = Vector2.Lerp(knob, target, Math.Clamp(MathF.Pow(1 / distance, RangePower), 0, 1));
        var nearest = pathData.FindNearestPoint(target, Progress, radius);
        Progress = nearest.Z;
        SetKnobPosition(nearest);
    }

    private void DecayKnobProgress()
    {
        if (ProgressDecay <= 0 || Progress >= 1) return;
        Progress = Math.Clamp(Progress - ProgressDecay * Clock.Delta, 0, 1);
        SetKnobPosition(pathData.PointAt(Progress));
        ShowProgress();
    }

    private void SetKnobPosition(Vector3 position) => Knob.Transform.LocalPosition = position with { Z = Knob.Transform.LocalPosition.Z };

    private void ShowProgress()
    {
        var count = pathData.GetSegmentIndices(Progress).End + 1;
        if (foregroundShape!.PointCount != count) foregroundShape.Points = [.. vertices.Take(count)];
    }

    // The lines --------------------------------------------------------------------------------------------------------

    private LineRenderer InitializeShape(LineRenderer? line, string name, float width, Color color, float z)
    {
        line ??= new SceneObject(name, Transform) { Layer = Owner.Layer }.Add<LineRenderer>();
        (line.Width, line.StartColor, line.EndColor) = (width, color, color);
        (line.CornerVertices, line.CapVertices) = (Shape.CornerVertices, Shape.CapVertices);
        line.Transform.LocalPosition = new(0, 0, z);
        return line;
    }

    private static IEnumerable<Vector3> GetVertices(LineRenderer line) =>
        line is { IsLoop: true, PointCount: > 1 } ? line.Points.Append(line.GetPoint(0)) : line.Points;

    private void GenerateShape()
    {
        OverwriteShape = false;
        if (GenerateVertexCount <= 1) return;
        Shape.Points = [.. Enumerable.Range(0, GenerateVertexCount).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / GenerateVertexCount);
            return new Vector3(sin, cos, 0) * GenerateRadius;
        })];
        Shape.IsLoop = GenerateVertexCount > 2;
    }
}
