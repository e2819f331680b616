namespace Pexil.Engine;

/// <summary>The names of the layers 0 to 31; 31 stays empty.</summary>
public static class Layers
{
    private static readonly string[] Names = [.. Enumerable.Repeat("", 32)];

    static Layers() => (Names[0], Names[1], Names[5]) = ("Default", "TransparentFX", "UI");

    /// <summary>Gives a free layer its name.</summary>
    public static void SetName(int layer, string name) => Names[layer] = name;

    /// <summary>The layer's name, "" for one without.</summary>
    public static string Name(int layer) => layer >= 0 && layer < Names.Length ? Names[layer] : "";

    /// <summary>−1 for an unknown name.</summary>
    public static int Number(string name) => name == "" ? -1 : Array.IndexOf(Names, name);

    public static int Mask(params string[] names) => names.Select(Number).Where(n => n >= 0).Aggregate(0, (mask, n) => mask | 1 << n);
}
