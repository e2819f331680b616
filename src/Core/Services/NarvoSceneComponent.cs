namespace Pexil.Core;

/// <summary>The base of the framework's and the game's scene components.</summary>
public abstract class NarvoSceneComponent : Component;
