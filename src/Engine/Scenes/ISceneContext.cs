namespace Pexil.Engine;

/// <summary>What keeps a scene's services.</summary>
public interface ISceneContext : IDisposable
{
    /// <summary>The scene's components have their services, and sleep.</summary>
    void Begin();

    /// <summary>The scene's objects are awake.</summary>
    void Initialize();
}
