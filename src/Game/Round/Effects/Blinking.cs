namespace Pexil.Game;

/// <summary>Green that comes and goes: slowly at first, faster for those who look for long.</summary>
internal struct Blink
{
    private const double SlowSeconds = 5;

    private double time;

    public static readonly Color Green = new(67 / 255f, 216 / 255f, 67 / 255f);
    public static readonly Color DarkGreen = new(0, 0.3f, 0);

    public Color Next(float alpha, float darkAlpha)
    {
        time += Clock.Delta;
        var darkness = Math.Abs(Math.Sin(time * Math.PI / (time < SlowSeconds ? 2 : 1)));
        return Color.Lerp(Green.WithAlpha(alpha), DarkGreen.WithAlpha(darkAlpha), (float)darkness);
    }
}

/// <summary>Makes a letter's shadow blink while the letter is dragged.</summary>
public sealed class Shadow_Blink : Component
{
    private Material[] materials = [];
    private Color baseColor;
    private Blink blink;

    protected override void FirstFrame()
    {
        materials = Owner.Need<Renderer>().Materials;
        baseColor = materials[0].Color;
        SetNeededColor(Blink.Green);
    }

    protected override void Frame() => SetNeededColor(blink.Next(1, 1));

    protected override void Destroyed() => SetNeededColor(baseColor);

    private void SetNeededColor(Color color)
    {
        foreach (var material in materials) material.Color = color;
    }
}

/// <summary>Makes the place of a picture part blink while the part is dragged. <see cref="FindPartHome"/> restores the renderer's material.</summary>
public sealed class HighlightingDetail : Component
{
    private Material? material;
    private Blink blink;

    protected override void FirstFrame()
    {
        var renderer = Owner.Need<Renderer>();
        material = new(renderer.Material) { Shader = Shader.Find("Custom/OutlineShader")! };
        material.SetFloat("_TexInfluence", 0);
        material.SetFloat("_OutlineSize", 0);
        // The silhouette stays below the green, or else one would see through it how other parts overlap there.
        renderer.Materials = [renderer.Material, material];
    }

    protected override void Frame() => material!.Color = blink.Next(0.56f, 0.6f);
}
