namespace Pexil.Engine;

/// <summary>
/// On a constructor: the one to use. On a method or field: filled with services; base classes come first.
/// On a parameter or field it may also ask for an identifier, or do without.
/// </summary>
[AttributeUsage(AttributeTargets.Constructor | AttributeTargets.Method | AttributeTargets.Field | AttributeTargets.Parameter)]
public sealed class InjectAttribute : Attribute
{
    public object? Id { get; set; }
    public bool Optional { get; set; }
}

/// <summary>Says which class answers for which contract. Installers only bind.</summary>
public interface IInstaller
{
    void Install(Bindings bind);
}

/// <summary>Runs once when its context has started.</summary>
public interface IInitializable
{
    void Initialize();
}

/// <summary>Runs once a frame, after all late calls.</summary>
public interface ITickable
{
    void Tick();
}

/// <summary>Makes what a binding hands out.</summary>
public interface IFactory<out T>
{
    T Create();
}
