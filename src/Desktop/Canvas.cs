using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>What a frame is drawn on, and how it comes to the screen.</summary>
internal abstract unsafe class Canvas(SDL_Window* window) : IDisposable
{
    protected SDL_Window* Window { get; } = window;
    protected SKSurface? Surface { get; set; }

    public virtual GRContext? Graphics => null;

    /// <summary>False once the graphics device is gone: then another canvas has to be made.</summary>
    public virtual bool IsAlive => true;

    /// <summary>The graphics device's name and version, if there is one.</summary>
    public virtual (string Name, string Version) Describe() => ("", "");

    /// <summary>The surface for this frame. It keeps the last picture, unless it was made anew, as after a change of size.</summary>
    public SKCanvas Begin(int width, int height, out bool isNew)
    {
        isNew = Surface is null || width != Width || height != Height || MustRenew;
        if (isNew)
        {
            Surface?.Dispose();
            (Width, Height) = (width, height);
            Surface = Make(width, height);
        }

        return Surface!.Canvas;
    }

    /// <summary>Brings what was drawn to the screen.</summary>
    public abstract void Show();

    protected int Width { get; private set; }
    protected int Height { get; private set; }
    protected virtual bool MustRenew => false;
    protected abstract SKSurface Make(int width, int height);

    public virtual void Dispose() => Surface?.Dispose();
}

/// <summary>Draws through the graphics card, or through a driver that stands in for one.</summary>
internal sealed unsafe class GraphicsCanvas : Canvas
{
    private const uint Rgba8 = 0x8058;
    private static readonly SKPaint Over = new() { BlendMode = SKBlendMode.Src };

    private readonly SDL_GLContextState* state;
    private readonly GRContext context;
    private readonly delegate* unmanaged<uint> getResetStatus;
    private SKSurface? screen;

    private GraphicsCanvas(SDL_Window* window, SDL_GLContextState* state, GRContext context) : base(window)
    {
        this.state = state;
        this.context = context;
        // 0 as long as the device is well.
        getResetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus"u8);
        if (getResetStatus is null) getResetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB"u8);
    }

    public override GRContext Graphics => context;
    public override bool IsAlive => !context.IsAbandoned;

    /// <summary>What a window needs from its making on, to be drawn on so.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        // Otherwise a device that starts anew, as after a long sleep, would leave the window black without a word.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, 1);
    }

    public static GraphicsCanvas? TryMake(SDL_Window* window)
    {
        var state = SDL_GL_CreateContext(window);
        if (state is null) return null;
        using var calls = GRGlInterface.Create();
        if (calls is null || GRContext.CreateGl(calls) is not { } context)
        {
            SDL_GL_DestroyContext(state);
            return null;
        }

        SDL_GL_SetSwapInterval(1);
        return new(window, state, context);
    }

    public override (string Name, string Version) Describe()
    {
        const uint renderer = 0x1F01, version = 0x1F02;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return (Text(renderer), Text(version));

        string Text(uint name) => getString is null ? "" : Marshal.PtrToStringUTF8(getString(name)) ?? "";
    }

    // The window's own buffers change places: a picture that stays is drawn beside them.
    protected override SKSurface Make(int width, int height)
    {
        screen?.Dispose();
        using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        screen = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        return (screen is null ? null : SKSurface.Create(context, false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul)))
            ?? throw new SdlException("the graphics device takes no picture");
    }

    public override void Show()
    {
        Surface!.Draw(screen!.Canvas, 0, 0, Over);
        context.Flush();
        if (!SDL_GL_SwapWindow(Window) || (getResetStatus is not null && getResetStatus() != 0)) context.AbandonContext();
    }

    public override void Dispose()
    {
        base.Dispose();
        screen?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(state);
    }
}

/// <summary>Draws straight into the window's own memory, where there is no graphics device.</summary>
internal sealed unsafe class PlainCanvas(SDL_Window* window) : Canvas(window)
{
    private SDL_Surface* pixels;

    protected override bool MustRenew => SDL_GetWindowSurface(Window) != pixels;

    protected override SKSurface Make(int width, int height)
    {
        pixels = SDL_GetWindowSurface(Window);
        SdlException.Check(pixels is not null);
        var info = new SKImageInfo(pixels->w, pixels->h, SKColorType.Bgra8888, SKAlphaType.Premul);
        return SKSurface.Create(info, pixels->pixels, pixels->pitch) ?? throw new SdlException("the window takes no picture");
    }

    public override void Show() => SDL_UpdateWindowSurface(Window);
}
