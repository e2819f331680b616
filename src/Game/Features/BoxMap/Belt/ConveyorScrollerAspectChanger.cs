namespace Pexil.Game;

/// <summary>The gap between boxes for each shape of the screen; it counts from the next layout on.</summary>
public sealed class ConveyorScrollerAspectChanger : NarvoSceneComponent, IAspectRatioPreset
{
    public ContentContainer ContentContainer = null!;
    public Dictionary<AspectRatioType, Vector3> GapSize = [];

    [Stored] public PresetData UiPresetsData { get; private set; } = [];

    public void Setup(AspectRatioType type) => ContentContainer.Settings.GapSize = GapSize[type];

    public void Save(AspectRatioType type) => GapSize[type] = ContentContainer.Settings.GapSize;
}
