namespace Pexil.Scenarios;

/// <summary>
/// Says in a variable whether the tap of this frame hits the line's objects; without an object any tap does. The lines below add
/// tests of their own.
/// </summary>
internal sealed class StageTouch : Stage
{
    private readonly HashSet<string> reset = [];

    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (FindCamera(FindArg(args, "cam")) is not { } camera) return;
        var pointer = InputMT.mousePosition;
        var ray = camera.RayAt(pointer.To2D());
        var name = FindArg(args, "var", "touch");
        DetectTouch(Source, args, name, ray, camera.Far - camera.Near);
        foreach (var entry in Source.Subentries)
            DetectTouch(entry, entry.ValueData.Split(StageNested.Delimiters, StringSplitOptions.RemoveEmptyEntries), name, ray, camera.Far - camera.Near);
    }

    private Camera? FindCamera(string variable)
    {
        var cameraObject = variable == "" ? null : Variables.GetObjVar(variable, ScenarioPlayer.GetObjVar(variable, null, true), true);
        return cameraObject.As<Camera>() ?? Camera.Main;
    }

    private void DetectTouch(ScenarioEntry entry, string[] args, string name, Ray ray, float length)
    {
        name = FindArg(args, "var", name);
        var (withChildren, alpha) = (ArgsContain(args, "all"), FindFloatArg(args, "alpha", -1));
        if (reset.Add(name)) ScenarioPlayer.SetBoolVar(name, false, true);
        if (!InputMT.GetMouseButtonDown(0)) return;

        var o = SubstituteObj(entry).As<SceneObject>();
        var isHit = o is null || IterateGroup<SceneObject>(o, useGroup: true).SelectMany(one => withChildren ? one.Walk() : [one])
            .Any(one => DetectSpriteCollision(one, ray, length, alpha));
        if (isHit) ScenarioPlayer.SetBoolVar(name, true, true);
    }

    /// <summary>Tests where the ray begins, seen along z. With an alpha below 0 the whole rectangle counts, else only what is at least that opaque.</summary>
    private static bool DetectSpriteCollision(SceneObject o, Ray ray, float length, float alpha)
    {
        if (!o.IsActive) return false;
        var (renderer, mesh) = (o.Get<Renderer>(), o.GetRendererMesh());
        if ((mesh?.Bounds ?? renderer?.Bounds ?? o.Get<Collider>()?.Bounds) is not { } box) return false;
        var from = mesh is null ? ray.Origin : o.Transform.ToLocal(ray.Origin);
        var uv = new Vector2((from.X - box.Min.X) / box.Size.X, (from.Y - box.Min.Y) / box.Size.Y);
        if (uv is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 }) return false;

        // With a collider the mesh's triangles are tested, and tell the exact place on the texture.
        if (mesh is not null && o.Get<Collider>() is not null)
        {
            if (Hits.MeetMesh(ray, mesh, o.Transform.World) is not { } hit || hit.Distance > length) return false;
            uv = hit.UV;
        }

        if (alpha < 0) return true;
        if (renderer is not { IsEnabled: true }) return false;
        var texture = (renderer as PictureRenderer)?.Texture ?? renderer.SharedMaterial?.MainTexture;
        if (texture is null) return true;
        var pixelAlpha = texture.Sample(uv, blended: texture.Filter != TextureFilter.Point).A;
        return alpha > 0 ? pixelAlpha >= alpha : pixelAlpha > 0;
    }
}
