namespace Pexil.Engine;

/// <summary>What makes an object visible. Its bounds are right within the call that moved or changed it.</summary>
public abstract class Renderer : Component
{
    private Look[] looks = [];
    private Material[] materials = [];
    private bool ownsMaterials;
    private Bounds bounds;
    private int boundsVersion = -1, changeCount, drawnVersion = -1, drawnFrame = -1;

    /// <summary>Multiplied with what is drawn.</summary>
    [Stored] public Color Color { get; set; } = Color.White;

    // Stored for scene files that name them; nothing here is lit.
    [Stored] public bool CastsShadows { get; set; }
    [Stored] public bool ReceivesShadows { get; set; }
    [Stored] public bool UsesLightProbes { get; set; }

    /// <summary>The materials shared with others; none means a picture with its colour.</summary>
    [Stored]
    public Material[] SharedMaterials
    {
        get => materials;
        set
        {
            materials = value ?? [];
            ownsMaterials = false;
        }
    }

    /// <summary>The first shared material. Without any it is the plain one that all such renderers draw with, which must not be changed.</summary>
    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0].Live() : Look.Plain;
        set => SharedMaterials = value is null || value == Look.Plain ? [] : [value];
    }

    /// <summary>The renderer's own materials: copies of the shared ones from the first question on.</summary>
    public Material[] Materials
    {
        get
        {
            if (!ownsMaterials) materials = materials.Length == 0 ? [new("Sprites/Default")] : Array.ConvertAll(materials, m => new Material(m));
            ownsMaterials = true;
            return materials;
        }
        set
        {
            materials = value;
            ownsMaterials = true;
        }
    }

    /// <summary>The first of the renderer's own materials.</summary>
    public Material Material
    {
        get => Materials[0];
        set => Materials = [value];
    }

    /// <summary>Values for this renderer alone, before those of its material; replaced as a whole, null if none are set.</summary>
    public ShaderValues? Values { get; set; }

    /// <summary>The box in the object's own space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>The box along the world's axes; inactive objects have one too.</summary>
    public Bounds Bounds
    {
        get
        {
            CheckBounds();
            ref readonly var world = ref Transform.World;
            if (boundsVersion != Transform.Version)
            {
                bounds = LocalBounds.Transformed(world);
                boundsVersion = Transform.Version;
            }

            return bounds;
        }
    }

    /// <summary>To be called by whatever changes <see cref="LocalBounds"/>.</summary>
    protected void BoundsChanged()
    {
        boundsVersion = -1;
        changeCount++;
    }

    /// <summary>The box around all that it draws, which may reach beyond its bounds.</summary>
    internal virtual Bounds DrawnBounds
    {
        get
        {
            if (Overhang is not (> 0 and var overhang)) return Bounds;
            var local = LocalBounds;
            return (local with { Size = local.Size + new Vector3(2 * overhang, 2 * overhang, 0) }).Transformed(Transform.World);
        }
    }

    /// <summary>How much work it is to draw: as much as so many plain pictures of its size.</summary>
    internal virtual float Layers
    {
        get
        {
            var layers = 0f;
            foreach (var material in materials) layers += material.Live()?.Shader.Layers ?? 1;
            return Math.Max(layers, 1);
        }
    }

    /// <summary>How far it draws beyond its bounds, in the object's own space.</summary>
    private protected virtual float Overhang
    {
        get
        {
            var widest = 0f;
            foreach (var material in materials)
            {
                if (material.Live()?.Shader.Kind != ShaderKind.Outline) continue;
                var size = Values is not null && Values.TryGet("_OutlineSize", out Vector4 outline) ? outline.X : material.GetFloat("_OutlineSize");
                widest = Math.Max(widest, size);
            }

            return widest;
        }
    }

    /// <summary>Made of all that its drawing rests on besides its place: while it stays the same, so does the drawing.</summary>
    internal virtual int State
    {
        get
        {
            var state = HashCode.Combine(changeCount, Color, Values, Values?.State);
            foreach (var material in materials) state = HashCode.Combine(state, material.Live(), material.Live()?.State);
            return state;
        }
    }

    /// <summary>Called before the bounds are read, for renderers whose shape can change without a call of <see cref="BoundsChanged"/>.</summary>
    private protected virtual void CheckBounds() { }

    internal abstract void Draw(in Brush brush);

    /// <summary>Draws a flat rectangle with a texture, or with that of the material.</summary>
    private protected void DrawQuad(in Brush brush, Rect area, Texture? texture, in Matrix world, Color? tint = null)
    {
        for (var i = 0; i < Math.Max(1, materials.Length); i++) LookOf(i, tint ?? Color).Quad(brush, area, texture, world, IsAtRest);
    }

    private protected void DrawMesh(in Brush brush, Mesh mesh, in Matrix world)
    {
        // Materials beyond the parts draw the last part once more.
        for (var i = 0; i < Math.Max(mesh.PartCount, materials.Length); i++) LookOf(i).Mesh(brush, mesh, Math.Min(i, mesh.PartCount - 1), world);
    }

    /// <summary>Whether the object stands where it was last drawn.</summary>
    internal bool IsAtRest { get; private set; } = true;

    /// <summary>Called when a camera sees it: finds out once a frame whether the object has moved since it was last drawn.</summary>
    internal void UpdateAtRest()
    {
        if (drawnFrame == Clock.FrameNumber) return;
        IsAtRest = drawnVersion is -1 || drawnVersion == Transform.Version;
        (drawnVersion, drawnFrame) = (Transform.Version, Clock.FrameNumber);
    }

    private protected Look LookOf(int part) => LookOf(part, Color);

    private protected Look LookOf(int part, Color tint)
    {
        while (part >= looks.Length) looks = [.. looks, new()];

        looks[part].Set(materials.Length == 0 ? null : materials[Math.Min(part, materials.Length - 1)].Live(), Values, tint);
        return looks[part];
    }

    protected internal override void Enabled() => Painter.Add(this);

    protected internal override void Disabled() => Painter.Remove(this);

    protected internal override void OnMarkedDestroyed()
    {
        foreach (var look in looks) look.Dispose();
        looks = [];
    }
}
