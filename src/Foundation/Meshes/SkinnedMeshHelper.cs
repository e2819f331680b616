namespace Pexil.Foundation;

/// <summary>How many bones the game lets move a vertex.</summary>
public enum SkinWeights { None = 0, OneBone = 1, TwoBones = 2, FourBones = 4, Unlimited = 255 }

/// <summary>Where the vertices of a mesh stand that follows bones.</summary>
public static class SkinnedMeshHelper
{
    /// <summary>For all meshes that do not say otherwise.</summary>
    private const SkinWeights GlobalWeights = SkinWeights.FourBones;

    /// <summary>The places one after another, as they are when the first one is asked for.</summary>
    public static IEnumerable<Vector3> IterateSkinnedVertices(SkinnedMeshRenderer skin, Matrix matrix, int maxBones = -1)
    {
        if (!HasBones(skin)) yield break;
        foreach (var place in GetSkinnedVertices(skin, matrix, maxBones)!) yield return place;
    }

    /// <summary>
    /// The places in a space to which a matrix leads from the world; all zero without bones, null without a mesh.
    /// Below 0 bones means the renderer's own limit.
    /// </summary>
    public static Vector3[]? GetSkinnedVertices(SkinnedMeshRenderer? skin, Matrix matrix, int maxBones = -1)
    {
        if (!skin.IsLive() || skin.Mesh.Live() is not { Vertices.Length: > 0 } mesh) return null;
        var places = new Vector3[mesh.Vertices.Length];
        if (HasBones(skin)) skin.PlaceVertices(places, matrix, unmoved: matrix, maxBones < 0 ? GetMaxBoneCount(skin) : maxBones);
        return places;
    }

    internal static bool HasBones(SkinnedMeshRenderer skin) =>
        skin.Bones.Length > 0 && skin.Mesh.Live() is { Vertices.Length: > 0, BindPoses.Length: > 0, BoneWeights.Length: > 0 };

    public static int GetMaxBoneCount(SkinnedMeshRenderer? skin = null) => skin.IsLive() ? GetMaxBoneCount(skin.Quality) : GetMaxBoneCount(GlobalWeights);

    public static int GetMaxBoneCount(SkinQuality skinQuality) =>
        skinQuality is SkinQuality.Bone1 or SkinQuality.Bone2 or SkinQuality.Bone4 ? (int)skinQuality : GetMaxBoneCount(GlobalWeights);

    public static int GetMaxBoneCount(SkinWeights skinWeights) =>
        skinWeights is SkinWeights.OneBone or SkinWeights.TwoBones or SkinWeights.FourBones ? (int)skinWeights : 0;
}
