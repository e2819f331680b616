namespace Pexil.Engine;

/// <summary>A record of settings or tables that is kept in a file under assets/settings.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Called once, when all fields are there.</summary>
    protected internal virtual void Loaded() { }
}
