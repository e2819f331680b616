namespace Pexil.Game;

public sealed class LogoInstaller : Component, IInstaller
{
    public PexilLogoController PexilLogoController = null!;

    public void Install(Bindings bind)
    {
        bind.Instance(PexilLogoController);
        bind.Single<LogoLifecycle>().WithInterfaces();
    }
}
