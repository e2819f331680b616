using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>What a frame is drawn on, and how it comes to the screen. The window is opened for it, and closes with it.</summary>
internal abstract unsafe class Canvas(SDL_Window* window) : IDisposable
{
    public SDL_Window* Window { get; } = window;
    protected int Width { get; private set; }
    protected int Height { get; private set; }

    public virtual GRContext? Graphics => null;

    /// <summary>False once the graphics context is lost: then another canvas has to be made.</summary>
    public virtual bool IsAlive => true;

    /// <summary>The graphics device's name and version, if there is one.</summary>
    public virtual (string Name, string Version) Describe() => ("", "");

    /// <summary>Gives what this frame is drawn on. The last picture is still there, unless the canvas is new, as after a change of size.</summary>
    public SKCanvas Begin(int width, int height, out bool isNew)
    {
        isNew = width != Width || height != Height || MustRenew;
        if (isNew)
        {
            (Width, Height) = (width, height);
            Renew();
        }

        return Open();
    }

    /// <summary>The window's size has changed, perhaps to and fro: what was drawn before is gone.</summary>
    public void Forget() => Width = 0;

    /// <summary>Brings what has changed to the screen, or all.</summary>
    public abstract void Show(bool all);

    public virtual void Dispose() => SDL_DestroyWindow(Window);

    protected virtual bool MustRenew => false;
    protected abstract void Renew();
    protected abstract SKCanvas Open();
}
