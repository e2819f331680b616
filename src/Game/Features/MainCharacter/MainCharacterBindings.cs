namespace Pexil.Game;

public static class MainCharacterBindings
{
    public static void BindMainCharacter(this Bindings bind) { }
}
