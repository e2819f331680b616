namespace Pexil.Engine;

/// <summary>The game's shared source of random numbers; a test seeds it.</summary>
public static class Chance
{
    private static Random random = new();

    public static void Seed(int seed) => random = new(seed);

    /// <summary>A whole number between both bounds, both included, in any order.</summary>
    public static int Whole(int a, int b) => (int)random.NextInt64(Math.Min(a, b), (long)Math.Max(a, b) + 1);

    /// <summary>A number between both bounds, in any order.</summary>
    public static float Between(float a, float b) => a + (b - a) * random.NextSingle();

    public static float Unit() => random.NextSingle();

    public static T OneOf<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];
}
