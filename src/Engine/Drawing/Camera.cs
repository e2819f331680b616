namespace Pexil.Engine;

/// <summary>Turns the world into the picture, and a touch back into the world. Looks along +z; smaller z is nearer.</summary>
public sealed class Camera : Component;
