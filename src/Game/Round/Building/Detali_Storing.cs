namespace Pexil.Game;

/// <summary>Takes a character's picture apart: silhouettes stay where the parts were, and the parts themselves wait here, hidden.</summary>
public sealed class Detali_Storing : Component
{
    private bool isUnpacked;

    [Stored] private string[] _detaliNames = [];
    [Stored] private Vector3[] _detaliPos = [];

    /// <summary>The silhouettes' tint, the same for all characters.</summary>
    public Color color = Color.Parse("#8FA6CF");

    private SceneObject Body => RoundNames.PictureOf(Transform.Parent!);

    public void Store(string[] names, Vector3[] places) => (_detaliNames, _detaliPos) = (names, places);

    /// <summary>Remembers the children's names and places and removes them: for the making of templates.</summary>
    public void Pack()
    {
        var children = Transform.Children.Where(c => !c.IsDestroyed).ToArray();
        var body = Body.Transform;
        var scale = body.LocalScale;
        if (Vector2.DistanceSquared(scale.To2D(), Vector2.One) >= 1e-10f)
            foreach (var t in children.Select(c => c.Transform).Prepend(body))
            {
                t.LocalPosition /= new Vector3(scale.X, scale.Y, 1);
                t.LocalScale = new(1, 1, t.LocalScale.Z);
            }

        Store([.. children.Select(c => c.Name)], [.. children.Select(c => c.Transform.LocalPosition)]);
        foreach (var child in children.Reverse()) child.Destroy();
    }

    /// <summary>Once only: what has been taken apart stays so.</summary>
    public void UnPack()
    {
        if (isUnpacked) return;
        isUnpacked = true;
        var scale = Body.Transform.LocalScale;
        for (var i = 0; i < _detaliNames.Length; i++)
        {
            if (Body.FindChild(_detaliNames[i]) is not { } part || part.Get<MeshFilter>()?.Mesh is not { } mesh || part.Get<MeshRenderer>() is not { } renderer)
            {
                Report.Error("{0} has no part '{1}' to take out", Body.Name, _detaliNames[i]);
                continue;
            }

            part.IsOn = true;
            renderer.IsEnabled = false;
            // A part's picture is its own drawing, upright and at scale 1, so all three share mesh and texture.
            var picture = renderer.SharedMaterial?.MainTexture;
            var silhouette = new Material("Custom/SiluetteShader") { MainTexture = picture, Color = color };
            silhouette.SetTexture("_AlphaMap", picture);
            MakeSilhouette(part, mesh, silhouette);
            MakePiece(part, mesh, new("Unlit/Transparent") { MainTexture = picture }, scale, _detaliPos[i]);
        }
    }

    private static void MakeSilhouette(SceneObject part, Mesh mesh, Material material)
    {
        var o = new SceneObject(part.Name + RoundNames.Copy, part.Transform.Parent);
        o.Transform.Position = part.Transform.Position;
        o.Transform.LocalRotation = part.Transform.LocalRotation;
        o.Transform.LocalScale = part.Transform.LocalScale;
        o.Add<MeshFilter>().Mesh = mesh;
        o.Add<MeshRenderer>().SharedMaterial = material;
    }

    private void MakePiece(SceneObject part, Mesh mesh, Material material, Vector3 scale, Vector3 place)
    {
        var o = new SceneObject(part.Name, Transform);
        o.Transform.LocalScale = scale;
        o.Transform.LocalPosition = place;
        o.Transform.Rotation = part.Transform.Rotation;
        o.Add<MeshFilter>().Mesh = mesh;
        var renderer = o.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        renderer.IsEnabled = false;
        o.Add<StateMachine>();
        o.Add<BoxCollider>().Room = LetterTemplates.TouchRoom;
    }

    public static void setLayer(Transform transform, int layer, bool withChildren)
    {
        foreach (var o in withChildren ? transform.Owner.Walk() : [transform.Owner]) o.Layer = layer;
    }
}
