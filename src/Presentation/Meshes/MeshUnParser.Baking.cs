namespace Pexil.Presentation;

// Shapes drawn into textures.
public static partial class MeshUnParser
{
    private const int MostPixels = 8192;

    /// <summary>Draws a mesh as a renderer would, one pixel for a unit, and gives the rectangle and the material that show it.</summary>
    public static Material RenderMeshToTex(Mesh m, Renderer r, out Mesh newM, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * Maths.Radians);
        var box = MeshUtils.CalculateBounds(Array.ConvertAll(m.Vertices, v => RotateV3(v, sin, cos)));
        var area = MeshSpriteHelper.SpriteRect(box);
        var texture = new RenderTexture(Pixels(area.Width), Pixels(area.Height)) { Name = m.Name };
        DrawMesh(m, r, texture, area, angle);

        newM = Mesh.Quad(area);
        newM.Vertices = Array.ConvertAll(newM.Vertices, v => RotateV3(v, -sin, cos));
        return new("VemoUber/RGBA/T/Blend: Alpha") { MainTexture = texture };

        static int Pixels(float side) => Math.Clamp((int)side, 1, MostPixels);
    }

    /// <summary>Turned about z by an angle of which the sine and the cosine are given.</summary>
    public static Vector2 RotateV2(Vector2 p, float sin, float cos) => new(p.X * cos - p.Y * sin, p.X * sin + p.Y * cos);

    public static Vector3 RotateV3(Vector3 p, float sin, float cos) => new(RotateV2(p.To2D(), sin, cos), p.Z);

    private static void DrawMesh(Mesh m, Renderer r, RenderTexture texture, Rect area, float angle)
    {
        var turn = Matrix.Pose(default, Maths.Turn(new(0, 0, angle)), Vector3.One);
        var before = RenderTexture.Active;
        RenderTexture.Active = texture;
        Immediate.Clear(Color.Clear);
        for (var part = 0; part < m.PartCount; part++)
        {
            var material = r.SharedMaterials.ElementAtOrDefault(Math.Min(part, r.SharedMaterials.Length - 1)) ?? r.SharedMaterial!;
            for (var pass = 0; pass < material.PassCount; pass++) Immediate.Mesh(m, part, turn, material, area);
        }

        RenderTexture.Active = before;
    }
}
