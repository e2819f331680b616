namespace Pexil.Game;

/// <summary>Where a scene's main character stands: its feet are at this place.</summary>
public sealed class MainCharacterParent : NarvoSceneComponent;
