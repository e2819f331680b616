namespace Pexil.Engine;

/// <summary>The names of the layers 0 to 31; 31 stays empty.</summary>
public static class Layers
{
    private static readonly string[] Names = ["Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI", "", "", "ParentalGate"];

    /// <summary>The layer's name, "" for one without.</summary>
    public static string Name(int layer) => layer >= 0 && layer < Names.Length ? Names[layer] : "";

    /// <summary>−1 for an unknown name.</summary>
    public static int Number(string name) => name == "" ? -1 : Array.IndexOf(Names, name);

    public static int Mask(params string[] names) => names.Select(Number).Where(n => n >= 0).Aggregate(0, (mask, n) => mask | 1 << n);
}
