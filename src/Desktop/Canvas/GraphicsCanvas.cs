using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Draws by OpenGL, on a graphics card or in software.</summary>
internal sealed unsafe class GraphicsCanvas : Canvas
{
    private const uint Rgba8 = 0x8058;
    private static readonly SKPaint Overwriting = new() { BlendMode = SKBlendMode.Src };

    private readonly SDL_GLContextState* state;
    private readonly GRContext context;
    private readonly delegate* unmanaged<uint> getResetStatus;
    private SKSurface? screen, surface;

    private GraphicsCanvas(SDL_Window* window, SDL_GLContextState* state, GRContext context) : base(window)
    {
        this.state = state;
        this.context = context;
        // It gives 0 until the graphics card has been reset.
        getResetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatus"u8);
        if (getResetStatus is null) getResetStatus = (delegate* unmanaged<uint>)SDL_GL_GetProcAddress("glGetGraphicsResetStatusARB"u8);
    }

    public override GRContext Graphics => context;
    public override bool IsAlive => !context.IsAbandoned;

    /// <summary>Whether OpenGL is drawn in software, as on a remote desktop. A <see cref="PlainCanvas"/> is quicker then.</summary>
    public bool IsSoftware => Describe().Name.StartsWith("llvmpipe", StringComparison.Ordinal);

    /// <summary>Called before a window is made, if it is to be drawn on through the graphics card.</summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        // Otherwise a reset of the graphics card, as after a long sleep, would leave the window black without a word.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, 1);
    }

    public static GraphicsCanvas Make(SDL_Window* window)
    {
        // Only from OpenGL 3 on does SDL ask to be told of resets. Its own default is 2.1.
        var state = MakeContext(window, 3, 0);
        if (state is null) state = MakeContext(window, 2, 1);
        SdlException.Check(state is not null);
        // By itself Skia finds OpenGL's functions only on X11, Windows and macOS. SDL finds them on Wayland, too.
        using var functions = GRGlInterface.Create() ?? GRGlInterface.Create(static name => SDL_GL_GetProcAddress(name));
        if (functions is null || GRContext.CreateGl(functions) is not { } context)
        {
            SDL_GL_DestroyContext(state);
            throw new SdlException("its driver lacks what the game needs");
        }

        SDL_GL_SetSwapInterval(1);
        return new(window, state, context);
    }

    private static SDL_GLContextState* MakeContext(SDL_Window* window, int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        return SDL_GL_CreateContext(window);
    }

    public override (string Name, string Version) Describe()
    {
        const uint renderer = 0x1F01, version = 0x1F02;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return (Text(renderer), Text(version));

        string Text(uint name) => getString is null ? "" : Marshal.PtrToStringUTF8(getString(name)) ?? "";
    }

    // With double buffering no buffer keeps the last picture: the game draws on a surface of its own, which does.
    protected override void Renew()
    {
        screen?.Dispose();
        surface?.Dispose();
        using var target = new GRBackendRenderTarget(Width, Height, 0, 0, new GRGlFramebufferInfo(0, Rgba8));
        screen = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        surface = SKSurface.Create(context, false, new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (screen is null || surface is null) throw new SdlException("the graphics device takes no picture");
    }

    protected override SKCanvas Open() => surface!.Canvas;

    public override void Show(bool all)
    {
        surface!.Draw(screen!.Canvas, 0, 0, Overwriting);
        context.Flush();
        if (!SDL_GL_SwapWindow(Window) || (getResetStatus is not null && getResetStatus() != 0)) context.AbandonContext();
    }

    public override void Dispose()
    {
        surface?.Dispose();
        screen?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(state);
        base.Dispose();
    }
}
