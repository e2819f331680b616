namespace Pexil.Foundation;

/// <summary>The world's space, or an object's own.</summary>
public enum Space { World, Self }

public static partial class ComponentExtensions
{
    /// <summary>Where the vertices of a mesh with bones stand.</summary>
    public static Vector3[]? GetSkinnedVertices(this SkinnedMeshRenderer renderer, Space space = Space.World, int maxBones = -1) =>
        renderer.GetSkinnedVertices(space == Space.World ? Matrix.Identity : renderer.Transform.WorldToLocal, maxBones);

    public static Vector3[]? GetSkinnedVertices(this SkinnedMeshRenderer renderer, Matrix matrix, int maxBones = -1) =>
        SkinnedMeshHelper.GetSkinnedVertices(renderer, matrix, maxBones);

    /// <summary>Gives an object without a renderer one that is set up like another; both share the mesh and the material.</summary>
    public static void CopyTo(this Renderer? source, SceneObject target)
    {
        if (!source.IsLive()) return;
        Renderer copy;
        if (source is SkinnedMeshRenderer skin)
        {
            var skinCopy = target.Add<SkinnedMeshRenderer>();
            (skinCopy.RootBone, skinCopy.Bones, skinCopy.Quality, skinCopy.UpdatesOffScreen, skinCopy.Mesh) =
                (skin.RootBone, skin.Bones, skin.Quality, skin.UpdatesOffScreen, skin.Mesh);
            copy = skinCopy;
        }
        else
        {
            target.Add<MeshFilter>().Mesh = source.Owner.Need<MeshFilter>().Mesh;
            copy = target.Add<MeshRenderer>();
        }

        copy.CastsShadows = source.CastsShadows;
        copy.ReceivesShadows = source.ReceivesShadows;
        copy.UsesLightProbes = source.UsesLightProbes;
        copy.SharedMaterial = source.SharedMaterial;
    }
}
