namespace Pexil.OlderScenes;

/// <summary>Gives a scene's screen a size and a place that fit the shape of the window.</summary>
public sealed class SetScaleDependsOnAspect : Component
{
    public Vector3 _padScreenPos = new(0, 0, -9000), _p4ScreenPos = new(0, 0, -9000), _p5ScreenPos = new(0, 0, -9000), _pXScreenPos = new(0, 25, -9000);
    public Vector3 _padScreenScale = new(1.05f, 1.05f, 1), _p4ScreenScale = new(1.09f, 1.09f, 1), _p5ScreenScale = new(1.2f, 1.2f, 1), _pXScreenScale = new(1.3f, 1.3f, 1);

    protected override void Wake()
    {
        var aspect = Camera.Main!.Aspect;
        Transform.LocalScale = AspectSteps.Between(aspect, _padScreenScale, _p4ScreenScale, _p5ScreenScale, _pXScreenScale);
        Transform.LocalPosition = AspectSteps.Between(aspect, _padScreenPos, _p4ScreenPos, _p5ScreenPos, _pXScreenPos);
    }
}

/// <summary>A place for each of three shapes; one that is zero leaves the object where it is.</summary>
public sealed class SetPositionDependsApsect : Component
{
    public Vector3 Aspect4x3, Aspect16x10, Aspect16x9;

    protected override void FirstFrame()
    {
        var place = Camera.Main!.Aspect switch { >= 1.77f => Aspect16x9, >= 1.6f => Aspect16x10, _ => Aspect4x3 };
        if (place != Vector3.Zero) Transform.LocalPosition = place;
    }
}

/// <summary>A tool for authors: writes an object's size into its meshes and places, so that it can have size 1.</summary>
public sealed class ScalerObj : Component
{
    public void GoForAll()
    {
        var scale = Transform.LocalScale with { Z = 1 };
        foreach (var filter in Owner.GetAllBelow<MeshFilter>())
        {
            if (filter.Mesh.Live() is not { } mesh) continue;
            mesh.Vertices = Array.ConvertAll(mesh.Vertices, v => v * scale);
            mesh.RecalculateBounds();
        }

        foreach (var o in Owner.Walk()) o.Transform.LocalPosition *= scale;
        Transform.LocalScale = Vector3.One;
    }
}
