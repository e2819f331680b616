namespace Pexil.Core;

public enum AspectRatioType
{
    AspectDefault = 0, Aspect3x2 = 1, Aspect4x3 = 2, Aspect4_3x3 = 3, Aspect5x4 = 4, Aspect16x9 = 5,
    Aspect16x10 = 6, Aspect19x9 = 7, Aspect18x9 = 8, Aspect21x9 = 9, Aspect20x9 = 10, Aspect22x9 = 11,
}

public sealed class AspectData
{
    public AspectRatioType AspectType;
    public float Width, Height;
    public float Aspect => Width / Height;
}

/// <summary>The screen shapes. A layout that lacks one takes the nearest before it in its group.</summary>
public interface IAspectsRangesData
{
    List<AspectData> Aspects { get; }
    List<AspectRatioType> TabletsGroup { get; }
    List<AspectRatioType> PhonesGroup { get; }
}

public sealed class AspectsRangesData : DataAsset, IAspectsRangesData
{
    [Stored] public List<AspectData> Aspects { get; private set; } = [];
    [Stored] public List<AspectRatioType> TabletsGroup { get; private set; } = [];
    [Stored] public List<AspectRatioType> PhonesGroup { get; private set; } = [];
}

public interface IAspectRatioCalculator
{
    AspectRatioType GetAspectRatio();
}

/// <summary>The shape nearest to what the main camera shows; of equals the first listed.</summary>
public sealed class CameraBasedAspectRatioCalculator(IAspectsRangesData aspectsRangesData) : IAspectRatioCalculator
{
    public AspectRatioType GetAspectRatio()
    {
        var aspect = Camera.Main?.Aspect ?? Screen.Aspect;
        return aspectsRangesData.Aspects.MinBy(a => MathF.Abs(a.Aspect - aspect))!.AspectType;
    }
}
