namespace Pexil.Core;

/// <summary>A placement relative to the parent. The rotation is in degrees.</summary>
public sealed class TransformWrapper
{
    public Vector3 Position, Rotation, Scale = Vector3.One;

    public static implicit operator TransformWrapper(Transform t) => new() { Position = t.LocalPosition, Rotation = t.LocalDegrees, Scale = t.LocalScale };
}

public sealed class PresetData : SerializableDictionaryBase<AspectRatioType, TransformWrapper>;

public interface IAspectRatioPreset
{
    PresetData UiPresetsData { get; }
    void Setup(AspectRatioType type);
    void Save(AspectRatioType type);
}

/// <summary>Where its object stands for each shape of the screen.</summary>
public class AspectRatioPreset : Component, IAspectRatioPreset
{
    [Inject] private readonly IAspectsRangesData aspectsRangesData = null!;

    [Stored] public PresetData UiPresetsData { get; private set; } = [];

    public bool IgnorePosition, IgnoreRotation, IgnoreScale;

    public AspectRatioType AppliedAspect { get; private set; }

    public void Setup(AspectRatioType type)
    {
        type = UiPresetsData.ContainsKey(type) ? type : Fallback(type);
        var preset = PresetFor(type);
        if (!IgnorePosition) Transform.LocalPosition = preset.Position;
        if (!IgnoreRotation) Transform.LocalDegrees = preset.Rotation;
        if (!IgnoreScale) Transform.LocalScale = preset.Scale;
        AppliedAspect = type;
    }

    public void Save(AspectRatioType type) => UiPresetsData[type] = Transform;

    /// <summary>The placement for a shape that the presets have.</summary>
    protected virtual TransformWrapper PresetFor(AspectRatioType type) => UiPresetsData[type];

    private AspectRatioType Fallback(AspectRatioType type)
    {
        var group = ((List<AspectRatioType>[])[aspectsRangesData.PhonesGroup, aspectsRangesData.TabletsGroup]).FirstOrDefault(g => g.Contains(type)) ?? [];
        for (var i = group.IndexOf(type) - 1; i >= 0; i--)
            if (UiPresetsData.ContainsKey(group[i])) return group[i];
        return AspectRatioType.AspectDefault;
    }
}

/// <summary>Lays out everything below it for the screen's shape.</summary>
public sealed class AspectRatioPresetsAggregator : Component
{
    [Inject] private readonly IAspectRatioCalculator aspectRatioCalculator = null!;
    private IAspectRatioPreset[]? presets;

    public bool AutoSetup;

    /// <summary>Found once, at first use.</summary>
    public IReadOnlyList<IAspectRatioPreset> Presets => presets ??= [.. Owner.GetAllBelow<IAspectRatioPreset>()];

    public AspectRatioType Aspect => aspectRatioCalculator.GetAspectRatio();

    public void Setup() => Setup(Aspect);

    public void Setup(AspectRatioType type)
    {
        foreach (var preset in Presets) preset.Setup(type);
    }

    /// <summary>Once all that has just appeared, or changed, has its size.</summary>
    public async Task SetupLater()
    {
        await Wait.Frames(2, WhileAlive);
        Setup();
    }

    public void Save(AspectRatioType type)
    {
        foreach (var preset in Presets) preset.Save(type);
    }

    protected override void Wake()
    {
        if (AutoSetup) Setup();
    }
}

/// <summary>Gives shaders the rectangle between two anchors as their mask.</summary>
public sealed class AspectRatioShaderMaskAligner : Component
{
    public bool AutoSetup;
    public SceneObject? MaterialContainer, ComplexMaterialContainer, GradMetarialContainer;
    public Transform? BottomLeftMaskAnchor, TopRightMaskAnchor;
    public string PropertyName = "";

    public Vector2 BottomLeftMaskPoint => Flat(BottomLeftMaskAnchor!);
    public Vector2 TopRightMaskPoint => Flat(TopRightMaskAnchor!);
    public Vector2 BottomRightMaskPoint => new(TopRightMaskPoint.X, BottomLeftMaskPoint.Y);
    public Vector2 TopLeftMaskPoint => new(BottomLeftMaskPoint.X, TopRightMaskPoint.Y);

    /// <summary>The corner and the size.</summary>
    public Vector4 GetMaskBorders()
    {
        var (corner, size) = (BottomLeftMaskPoint, TopRightMaskPoint - BottomLeftMaskPoint);
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    public void Setup()
    {
        var borders = GetMaskBorders();
        MaterialContainer!.Need<Renderer>().SharedMaterial!.SetVector(PropertyName, borders);
        ComplexMaterialContainer.Live()?.Get<Renderer>()?.SharedMaterial?.SetVector(PropertyName, borders);
        GradMetarialContainer.Live()?.Get<Renderer>()?.SharedMaterial?.SetVector(PropertyName, borders);
    }

    protected override void Frame()
    {
        if (AutoSetup) Setup();
    }

    private static Vector2 Flat(Transform t) => t.Position.To2D();
}
