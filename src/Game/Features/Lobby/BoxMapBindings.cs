namespace Pexil.Game;

public static class BoxMapBindings
{
    public static void BindBoxMap(this Bindings bind) { }
}
