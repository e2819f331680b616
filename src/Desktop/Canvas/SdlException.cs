namespace Pexil.Desktop;

/// <summary>A call of SDL that has failed, in SDL's own words.</summary>
public sealed class SdlException(string message) : Exception(message)
{
    public static void Check(bool success)
    {
        if (!success) throw new SdlException(SDL.SDL3.SDL_GetError() ?? "no reason given");
    }
}
