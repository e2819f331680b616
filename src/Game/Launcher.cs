using System.Reflection;

namespace Pexil.Game;

/// <summary>Brings the game to life, with a window or without one.</summary>
public static class Launcher
{
    /// <summary>Where a child begins.</summary>
    public const string FirstScene = "Logo";

    // The layers whose components scene files may name. They are loaded by name: a layer that no code has touched yet counts too.
    private static readonly string[] Layers =
        ["Foundation", "Config", "Presentation", "Core", "Alphabet", "Imaging", "Scenario", "ParentMenus", "Ads", "CrossPromo", "Game"];

    /// <summary>Builds the first scene; the steps that follow play it.</summary>
    public static void Start(string? scene = null)
    {
        foreach (var layer in Layers) TypeTable.Register(Assembly.Load(layer));
        Scenes.Load(scene ?? FirstScene);
        Stage.Step(0);
    }
}
