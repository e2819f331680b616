namespace Pexil.Presentation;

/// <summary>Marks an object whose mesh is made by hand.</summary>
public sealed class MeshHandler : Component;
