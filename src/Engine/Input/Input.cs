namespace Pexil.Engine;

internal static class Input
{
    /// <summary>Reads all input: whoever asks later in the frame sees the same.</summary>
    public static void BeginFrame()
    {
        Touches.BeginFrame();
        Mouse.BeginFrame();
        Keys.BeginFrame();
        Typing.BeginFrame();
    }
}
