namespace Pexil.Presentation;

/// <summary>Everything that is seen of a rounded rectangle: its fill, border, displacement and shadow.</summary>
public sealed class RoundRect
{
    /// <summary>Marks the materials and meshes that a round rect makes for itself.</summary>
    public const int hideFlags = 62;

    private const string InstanceName = "RoundRect (Instance)";
    private const string Linear = "_GRADIENT_LINEAR", Radial = "_GRADIENT_RADIAL", Displace = "USE_DISPLACE";

    private static readonly Shader shader = Shader.Find("VemoUI/RoundRect")!;
    private static readonly string[] Copied =
    [
        "_QuadXYWH", "_MainTex_ST", "_GradientRelative", "_GradientColor0", "_GradientColor1", "_GradientXYWH", "_GradientAngle",
        "_BorderColor", "_BorderRadius", "_BorderSize", "_BorderBlur", "_DisplaceUVCF", "_ShadowXYSB",
    ];

    /// <summary>Which values come from here rather than from a source material.</summary>
    [Flags]
    public enum Overrides
    {
        none = 0, all = -1,
        texture = 1, texturePosition = 2, textureSize = 4,
        gradientType = 8, gradientRelative = 16, gradientColor0 = 32, gradientColor1 = 64,
        gradientPosition = 128, gradientSize = 256, gradientAngle = 512,
        borderColor = 1024, borderRadius = 2048, borderSize = 4096, borderBlur = 8192,
        displaceTexture = 16384, displaceUV = 32768, displaceConst = 65536, displaceFactor = 131072,
        shadowColor = 262144, shadowPosition = 524288, shadowDeltaSize = 1048576, shadowDeltaBlur = 2097152,
    }

    public enum GradientType { None = 0, Linear = 1, Radial = 2 }

    /// <summary>As large as what stands below the object, and this margin on each side.</summary>
    public bool fitToChildren;
    public Vector2 fitMargin;

    public Overrides overrides;

    public Picture? texture;
    public Vector2 texturePosition;
    public Vector2 textureSize = Vector2.One;

    public GradientType gradientType;
    public bool gradientRelative;
    public Color gradientColor0 = Color.White;
    public Color gradientColor1 = Color.White;
    public Vector2 gradientPosition;
    public Vector2 gradientSize = Vector2.One;
    public float gradientAngle;

    public Color borderColor = Color.Black;
    public float borderRadius;
    public float borderSize;
    public float borderBlur;

    public Picture? displaceTexture;
    public Vector2 displaceUV;
    public float displaceConst;
    public float displaceFactor;

    public Color shadowColor = Color.Black;
    public Vector2 shadowPosition;
    public float shadowDeltaSize;
    public float shadowDeltaBlur;

    public static bool Dependent(EngineObject? obj) => obj is { Flags: hideFlags };

    /// <summary>
    /// Fills the material from these values and the source; grows the size by what the displacement may add.
    /// The shadow's colour is left to <see cref="UpdateRect"/>.
    /// </summary>
    public void UpdateMaterial(ref Material? mat, Material? src, ref Vector2 size, float leastBlur, out Color shadow)
    {
        var m = mat = OwnMaterial(mat, src);
        var source = src.IsLive() && src.Shader == shader ? src : null;
        var mask = source is null ? Overrides.all : overrides;

        m.SetVector("_QuadXYWH", new(0, 0, size.X, size.Y));
        var ownsTexture = Has(Overrides.texture);
        m.MainTexture = ownsTexture ? texture : source!.MainTexture;
        m.SetVector("_MainTex_ST", ownsTexture ? new(textureSize, texturePosition.X, texturePosition.Y) : source!.GetVector("_MainTex_ST"));

        var first = Colour(Overrides.gradientColor0, gradientColor0, "_GradientColor0");
        var second = Colour(Overrides.gradientColor1, gradientColor1, "_GradientColor1");
        var (linear, radial) = Has(Overrides.gradientType)
            ? (gradientType == GradientType.Linear, gradientType == GradientType.Radial)
            : (source!.IsKeywordOn(Linear), source.IsKeywordOn(Radial));
        m.SetKeyword(Linear, first != second && linear);
        m.SetKeyword(Radial, first != second && radial && !linear);
        m.SetColor("_GradientColor0", first);
        m.SetColor("_GradientColor1", second);
        m.SetFloat("_GradientRelative", Number(Overrides.gradientRelative, gradientRelative ? 1 : 0, "_GradientRelative"));
        m.SetFloat("_GradientAngle", Number(Overrides.gradientAngle, gradientAngle, "_GradientAngle"));
        var gradient = Has(Overrides.gradientPosition | Overrides.gradientSize) ? new(0, 0, 1, 1) : source!.GetVector("_GradientXYWH");
        if (Has(Overrides.gradientPosition)) (gradient.X, gradient.Y) = (gradientPosition.X, gradientPosition.Y);
        if (Has(Overrides.gradientSize)) (gradient.Z, gradient.W) = (gradientSize.X, gradientSize.Y);
        m.SetVector("_GradientXYWH", gradient);

        m.SetColor("_BorderColor", Colour(Overrides.borderColor, borderColor, "_BorderColor"));
        m.SetFloat("_BorderRadius", Number(Overrides.borderRadius, borderRadius, "_BorderRadius"));
        m.SetFloat("_BorderSize", Number(Overrides.borderSize, borderSize, "_BorderSize"));
        // Never sharper than the screen's pixels.
        m.SetFloat("_BorderBlur", Math.Max(Number(Overrides.borderBlur, borderBlur, "_BorderBlur"), leastBlur));

        m.SetTexture("_DisplaceTex", Has(Overrides.displaceTexture) ? displaceTexture : source!.GetTexture("_DisplaceTex"));
        var displace = Has(Overrides.displaceUV | Overrides.displaceConst | Overrides.displaceFactor) ? default : source!.GetVector("_DisplaceUVCF");
        if (Has(Overrides.displaceUV)) (displace.X, displace.Y) = (displaceUV.X, displaceUV.Y);
        if (Has(Overrides.displaceConst)) displace.Z = displaceConst;
        if (Has(Overrides.displaceFactor)) displace.W = displaceFactor;
        m.SetVector("_DisplaceUVCF", displace);
        m.SetKeyword(Displace, displace.W != 0);

        var shade = Has(Overrides.shadowPosition | Overrides.shadowDeltaSize | Overrides.shadowDeltaBlur) ? default : source!.GetVector("_ShadowXYSB");
        if (Has(Overrides.shadowPosition)) (shade.X, shade.Y) = (shadowPosition.X, shadowPosition.Y);
        if (Has(Overrides.shadowDeltaSize)) shade.Z = shadowDeltaSize;
        if (Has(Overrides.shadowDeltaBlur)) shade.W = shadowDeltaBlur;
        m.SetVector("_ShadowXYSB", shade);
        shadow = Colour(Overrides.shadowColor, shadowColor, "_ShadowColor");

        if (displace.W != 0) size += new Vector2(2 * Math.Max(-displace.Z * displace.W, (1 - displace.Z) * displace.W));

        bool Has(Overrides flags) => (mask & flags) != 0;
        float Number(Overrides flag, float value, string name) => Has(flag) ? value : source!.GetFloat(name);
        Color Colour(Overrides flag, Color value, string name) => Has(flag) ? value : source!.GetColor(name);
    }

    /// <summary>What a shadow object draws with: all of the main one but the shadow's colour.</summary>
    public static void UpdateShadowMaterial(ref Material? mat, Material src)
    {
        mat = OwnMaterial(mat, src);
        foreach (var name in Copied) mat.SetVector(name, src.GetVector(name));
        mat.MainTexture = src.MainTexture;
        mat.SetTexture("_DisplaceTex", src.GetTexture("_DisplaceTex"));
        mat.SetKeyword(Linear, src.IsKeywordOn(Linear));
        mat.SetKeyword(Radial, src.IsKeywordOn(Radial));
        var displace = src.GetVector("_DisplaceUVCF");
        mat.SetKeyword(Displace, displace.Z != 0 || displace.W != 0);
    }

    /// <summary>Finds what is covered, shadow included. True when the quad must be built again.</summary>
    public static bool UpdateRect(
        Vector2 center, Vector2 size, Material mat, Color shadow, Color color, ref Vector2 expand_size, ref Rect total_rect, bool external_shadow)
    {
        var covered = Rect.Around(center, size);
        shadow.A = external_shadow ? 0 : shadow.A * color.A;
        if (shadow.A > 0)
        {
            // Half of a soft edge lies outside.
            var place = mat.GetVector("_ShadowXYSB");
            var soft = new Vector2(Math.Max(mat.GetFloat("_BorderBlur") + place.W, 0));
            covered = covered.Encapsulate(Rect.Around(center + place.To2D(), size * (1 + place.Z) + soft));
        }

        mat.SetColor("_ShadowColor", shadow.A > 0 ? shadow : Color.Clear);
        if (Vector2.DistanceSquared(expand_size, size) < 1e-10f && total_rect == covered) return false;
        (expand_size, total_rect) = (size, covered);
        return true;
    }

    /// <summary>The quad, and two corners without a triangle that make its bounds cover everything.</summary>
    public static void PopulateMesh(ref Mesh? mesh, Vector2 pivot, Vector2 size, Vector2 expand_size, Rect total_rect, Color color)
    {
        if (!mesh.IsLive()) mesh = new() { Name = InstanceName, Flags = hideFlags };
        var e = expand_size == default ? size : expand_size;
        Vector2 low = -pivot * e, high = low + e, uv = e / size / 2;
        Color32 c = color;
        mesh.Clear();
        mesh.Vertices =
        [
            new(low, 0), new(low.X, high.Y, 0), new(high, 0), new(high.X, low.Y, 0),
            total_rect.Min().To3D(), total_rect.Max().To3D(),
        ];
        mesh.UV = [-uv, new(-uv.X, uv.Y), uv, new(uv.X, -uv.Y), default, default];
        mesh.Colors = [c, c, c, c, default, default];
        mesh.Triangles = [0, 1, 2, 2, 3, 0];
    }

    /// <summary>The shadow object stands where the main one does, at its own depth.</summary>
    public static void UpdateShadowMatrix(Transform tfm, Transform stfm)
    {
        stfm.Position = tfm.Position with { Z = stfm.Position.Z };
        stfm.Rotation = tfm.Rotation;
        Vector3 size = tfm.WorldScale, parent = stfm.Parent?.WorldScale ?? Vector3.One;
        stfm.LocalScale = new(Part(size.X, parent.X), Part(size.Y, parent.Y), Part(size.Z, parent.Z));

        static float Part(float size, float parent) => parent == 0 ? 0 : size / parent;
    }

    private static Material OwnMaterial(Material? mat, Material? src)
    {
        if (!mat.IsLive()) mat = src.IsLive() ? new(src) : new(shader);
        (mat.Name, mat.Flags, mat.Shader) = (InstanceName, hideFlags, shader);
        return mat;
    }
}
