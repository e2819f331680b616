namespace Pexil.Engine;

/// <summary>What makes an object visible. Its bounds are right within the call that moved or changed it.</summary>
public abstract class Renderer : Component
{
    private Bounds bounds;
    private int boundsOf = -1;

    /// <summary>Multiplied with what is drawn.</summary>
    [Stored] public Color Color { get; set; } = Color.White;

    /// <summary>The box in the object's own space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>The box along the world's axes; inactive objects have one too.</summary>
    public Bounds Bounds
    {
        get
        {
            ref readonly var world = ref Transform.World;
            if (boundsOf != Transform.Version)
            {
                bounds = LocalBounds.Transformed(world);
                boundsOf = Transform.Version;
            }

            return bounds;
        }
    }

    /// <summary>To be called by whatever changes <see cref="LocalBounds"/>.</summary>
    protected void BoundsChanged() => boundsOf = -1;

    internal abstract void Draw(in Brush brush);

    protected internal override void Enabled() => Painter.Add(this);

    protected internal override void Disabled() => Painter.Remove(this);
}
