namespace Pexil.Engine;

internal static class Input
{
    /// <summary>Fixes all input at the start of a frame: whoever asks later in it sees the same.</summary>
    public static void Fix()
    {
        Touches.Fix();
        Mouse.Fix();
        Keys.Fix();
        Typing.Fix();
    }
}
