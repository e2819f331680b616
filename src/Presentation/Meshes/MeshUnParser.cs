namespace Pexil.Presentation;

/// <summary>Unpacks meshes, and keeps each as long as objects show it: mirrored or not, as triangles or drawn into a texture.</summary>
public static partial class MeshUnParser
{
    internal readonly record struct LinkHash(FileAsset text, bool mirror, bool render);

    /// <summary>What objects share, and how many they are. Mirror twins have one material between them.</summary>
    internal sealed class MeshNum(LinkHash key, Mesh mesh, Material? mat = null)
    {
        public LinkHash Key => key;
        public Mesh Mesh => mesh;
        public Material? Mat => mat;
        public int Num { get; set; }
    }

    private static readonly ILog Log = LogFactory.Create(typeof(MeshUnParser));
    private static readonly Dictionary<LinkHash, MeshNum> UnPackedMeshes = [];

    static MeshUnParser() => Statics.Begin(ClearDictionary);

    /// <summary>Gives an object the mesh that it names, and the material, if the mesh was drawn into a texture.</summary>
    public static void Unpack(BytesLinkContainer container)
    {
        if (!container.link.IsLive())
        {
            Log.Error("link is empty");
            return;
        }

        var key = new LinkHash(container.link, container.mirror, container.render);
        if (!UnPackedMeshes.TryGetValue(key, out var shared)) UnPackedMeshes[key] = shared = Make(key, container);
        shared.Num++;
        container.Share = shared;
        SetMesh(container.Transform, shared.Mesh);
        if (shared.Mat is { } material) SetMaterial(container.Transform, material);
    }

    /// <summary>Gives back what <see cref="Unpack"/> gave; the last one's is destroyed.</summary>
    public static void Decrement(BytesLinkContainer container)
    {
        if (container.Share is not { } share) return;
        container.Share = null;
        if (--share.Num > 0 || UnPackedMeshes.GetValueOrDefault(share.Key) != share) return;
        UnPackedMeshes.Remove(share.Key);
        share.Mesh.Destroy();
        if (UnPackedMeshes.ContainsKey(MirrorKey(share.Key))) return;
        share.Mat?.MainTexture?.Destroy();
        share.Mat?.Destroy();
    }

    /// <summary>Forgets all meshes without destroying them.</summary>
    public static void ClearDictionary() => UnPackedMeshes.Clear();

    /// <summary>Decodes anew; null without a file.</summary>
    public static Mesh? BytesConvertToMesh(BytesLinkContainer container)
    {
        if (container.link.IsLive()) return Decode(container.link.Name, container.link.Bytes);
        Log.Error("link is empty");
        return null;
    }

    /// <summary>Fails for bytes that are no packed mesh, or not all of it.</summary>
    public static Mesh Decode(string name, ReadOnlySpan<byte> bytes)
    {
        var mesh = new PackedMesh(bytes).Read();
        mesh.Name = name;
        return mesh;
    }

    /// <summary>The same shape seen from behind, without bones and normals.</summary>
    public static Mesh MirrorMesh(Mesh mesh)
    {
        var triangles = mesh.Triangles.ToArray();
        for (var i = 0; i < triangles.Length; i += 3) (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
        var mirrored = new Mesh
        {
            Name = mesh.Name,
            Vertices = Array.ConvertAll(mesh.Vertices, v => v with { X = -v.X }),
            Triangles = triangles,
            UV = mesh.UV,
            Colors = mesh.Colors,
        };
        mirrored.SetUV(1, mesh.GetUV(1));
        return mirrored;
    }

    public static void SetMesh(Transform transform, Mesh mesh)
    {
        if (transform.Owner.Get<SkinnedMeshRenderer>() is null) transform.Owner.EnsureComponent<MeshFilter>();
        transform.Owner.SetRendererMesh(mesh);
    }

    public static void SetMaterial(Transform transform, Material material) => transform.Owner.Need<Renderer>().SharedMaterial = material;

    private static LinkHash MirrorKey(LinkHash key) => key with { mirror = !key.mirror };

    private static MeshNum Make(LinkHash key, BytesLinkContainer container)
    {
        if (UnPackedMeshes.TryGetValue(MirrorKey(key), out var mirrored)) return new(key, MirrorMesh(mirrored.Mesh), mirrored.Mat);

        var plain = UnPackedMeshes.GetValueOrDefault(new(key.text, false, false))?.Mesh;
        var mesh = plain ?? Decode(key.text.Name, key.text.Bytes);
        Material? material = null;
        if (key.render)
        {
            // Of a shape without any area nothing is to be seen.
            var quad = new Mesh();
            if (mesh.Bounds.Size is { X: > 0, Y: > 0 }) material = RenderMeshToTex(mesh, container.Owner.Need<Renderer>(), out quad, container.optimalAngle);
            Replace(quad);
        }

        if (key.mirror) Replace(MirrorMesh(mesh));
        return new(key, mesh, material);

        // An intermediate mesh is destroyed at once, unless other objects show it.
        void Replace(Mesh replacement)
        {
            if (mesh != plain) mesh.Destroy();
            mesh = replacement;
        }
    }
}
