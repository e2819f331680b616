namespace Pexil.Testing;

/// <summary>Binds what a test names.</summary>
public sealed class Installer(Action<Bindings> install) : IInstaller
{
    public void Install(Bindings bind) => install(bind);
}
