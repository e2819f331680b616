namespace Pexil.OlderScenes;

/// <summary>Reads the line along which a picture is to be cut from its material: where it crosses the picture's edges.</summary>
[OtherName("owner", nameof(Target))]
public sealed class Quobar_MeshSliser_GetShaderProp : GameAction
{
    /// <summary>As shares of the picture, from its lower left.</summary>
    public Out<Vector2> Point1 = new(), Point2 = new();

    /// <summary>Where the line crosses the picture's edges, in the world.</summary>
    public Out<Vector3> P1 = new(), P2 = new();

    /// <summary>Degrees, counter-clockwise from the right.</summary>
    public Out<float> Alpha = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } picture || picture.Get<Renderer>()?.Material is not { } material || picture.Get<MeshFilter>()?.Mesh is not { } mesh) return;
        var (angle, place, bounds) = (material.GetFloat("_Angle") % 180, material.GetVector("_PosScale"), mesh.Bounds);
        var slope = angle == 90 ? float.NegativeInfinity : MathF.Tan(angle * Maths.Radians) * bounds.Size.X / bounds.Size.Y;
        var (first, second) = CutLine.Ends(new(place.X / bounds.Size.X + 0.5f, place.Y / bounds.Size.Y + 0.5f), slope);
        (Alpha.Value, Point1.Value, Point2.Value) = (angle, first, second);
        (P1.Value, P2.Value) = (InWorld(first), InWorld(second));

        Vector3 InWorld(Vector2 share) =>
            (bounds.Min + bounds.Size * new Vector3(share, 0)) with { Z = 0 } * picture.Transform.WorldScale + picture.Transform.Position;
    }
}
