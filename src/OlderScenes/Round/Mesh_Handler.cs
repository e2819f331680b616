namespace Pexil.OlderScenes;

/// <summary>Marks an object of a picture.</summary>
public sealed class Mesh_Handler : Component;
