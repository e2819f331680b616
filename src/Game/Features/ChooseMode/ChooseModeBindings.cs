namespace Pexil.Game;

public static class ChooseModeBindings
{
    public static void BindChooseMode(this Bindings bind)
    {
        bind.Single<ChooseModeService>().WithInterfaces();
        bind.Settings<ChooseModeData>();
    }
}
