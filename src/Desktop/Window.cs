using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Shows the game and lets it step. It owns nothing of the game.</summary>
internal sealed unsafe class Window : IDisposable
{
    private readonly Options options;
    private readonly Signals signals;
    private readonly SoundDevice sound;
    private readonly Events events = new();
    private readonly Browser browser = new();
    private readonly Pace pace = new();
    private readonly FrameTimes times = new();

    private Canvas canvas;
    private Frame frame;
    private int width, height;
    private bool hasBegun, mustShow;
    private volatile bool mustEnd;

    public Window(Options options)
    {
        this.options = options;
        Opening.StartSdl();
        signals = new(() => mustEnd = true);
        canvas = Opening.OpenCanvas(options.UsesDriver);
        Opening.ShowBlack(canvas);
        sound = new(options.SoundFile);
    }

    /// <summary>Until the window is closed: then the game pauses, ends and saves.</summary>
    public void Run()
    {
        MainThread.Enter();
        Measure();
        Links.Opener = browser.Open;
        Device.Quit = () => mustEnd = true;
        Device.Copy = text => SDL_SetClipboardText(text);
        Ending.Expect(canvas.Window);
        using var self = new GCHandle<Window>(this);
        SDL_AddEventWatch(&StepWhileHeld, GCHandle<Window>.ToIntPtr(self));
        try
        {
            Play();
        }
        finally
        {
            SDL_RemoveEventWatch(&StepWhileHeld, GCHandle<Window>.ToIntPtr(self));
            sound.Pause(true);
            Stage.Quit();
            signals.Answer();
        }

        if (options.ShowTimes) Report.Tell($"{times}; {sound.Gaps} gaps in the sound");
    }

    public void Dispose()
    {
        signals.Dispose();
        sound.Dispose();
        canvas.Dispose();
        // Not the sound, whose server may never answer.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Play()
    {
        pace.Start();
        while (!mustEnd && pace.Seconds < options.Seconds)
        {
            TakeEvents();
            PauseWhileUnseen();
            if (mustEnd) break;
            if (OnlyGame.IsCalled()) Foreground.Take(canvas.Window);
            WindowPlace.Step(canvas.Window);
            if (Stage.IsPaused)
            {
                SDL_WaitEventTimeout(null, 100);
                continue;
            }

            Step();
            pace.Wait();
        }
    }

    private void TakeEvents()
    {
        SDL_Event e;
        while (!sound.IsSearching && !Ending.HasLostDisplay && SDL_PollEvent(&e))
        {
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    Ending.IsWished = mustEnd = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                    Measure();
                    canvas.Forget();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                    WaylandSight.Forget();
                    mustShow = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                    WindowPlace.FitSoon();
                    break;
                case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                    sound.Lose(e.adevice.which);
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                    SDL_SetWindowFullscreen(canvas.Window, (SDL_GetWindowFlags(canvas.Window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                    break;
#if DEBUG
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F12 && !e.key.repeat:
                    Presentation.DeveloperPanel.Toggle();
                    break;
#endif
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when browser.IsOpening:
                    browser.Show();
                    goto default;
                default:
                    events.Take(e);
                    break;
            }
        }

        if (Ending.HasLostDisplay) mustEnd = true;
    }

    // The game rests while nobody sees its window. Whoever reads a page that it opened has left it, and comes back with the window's next focus.
    private void PauseWhileUnseen()
    {
        const SDL_WindowFlags unseen = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
        var state = SDL_GetWindowFlags(canvas.Window);
        var hasFocus = (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        browser.IsRead &= !hasFocus;
        // A window that has the focus is seen, however long a busy desktop may take to answer.
        var mustRest = browser.IsRead || (state & unseen) != 0 || (WaylandSight.IsLost && !hasFocus);
        if (mustRest == Stage.IsPaused) return;
        if (mustRest) Events.LetGo();
        Stage.Pause(mustRest);
        sound.Pause(mustRest);
    }

    private void Step()
    {
        var seconds = pace.Next();
        try
        {
            Show(seconds);
        }
        catch (SdlException e)
        {
            Ending.Fail(e.Message);
        }

        if (!hasBegun)
        {
            // The first picture does not wait for these.
            sound.Open();
            Icon.Show(canvas.Window);
            X11Window.FillNewRoom(canvas.Window);
            hasBegun = true;
        }

        sound.Step(seconds);
    }

    // Windows and macOS keep this thread for as long as the window is moved or resized. Only from here can the game go on meanwhile.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool StepWhileHeld(nint self, SDL_Event* e)
    {
        const int movedOrResized = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != movedOrResized || Stage.IsPaused) return true;
        var game = GCHandle<Window>.FromIntPtr(self).Target;
        if (game.pace.IsDue)
        {
            game.Measure();
            game.Step();
        }

        return true;
    }

    private void Show(double seconds)
    {
        var begin = pace.Seconds;
        Computer.KeepAwake();
        Draw(seconds);
        // After the drawing, so that a text field that has just appeared takes letters at once.
        Events.ListenForText(canvas.Window);
        var workSeconds = pace.Seconds - begin;
        mustShow |= WaylandSight.MustAsk;
        if (mustShow || Screen.Changes.Count > 0)
        {
            WaylandSight.Ask(canvas.Window);
            canvas.Show(all: mustShow);
        }

        mustShow = false;
        if (options.ShowTimes) times.Add(seconds, workSeconds);
    }

    private void Draw(double seconds)
    {
        if (!canvas.IsAlive) RenewCanvas();
        var skCanvas = canvas.Begin(width, height, out var isNew);
        if (isNew)
        {
            skCanvas.Clear(SKColors.Black);
            mustShow = true;
        }

        Screen.KeepsPicture = !isNew;
        skCanvas.Save();
        skCanvas.ClipRect(SKRect.Create(frame.X, frame.Y, frame.Width, frame.Height));
        skCanvas.Translate(frame.X, frame.Y);
        Screen.Canvas = skCanvas;
        Stage.Step(seconds);
        Screen.Canvas = null;
        skCanvas.Restore();
    }

    // The graphics device is gone, with all that was kept on it.
    private void RenewCanvas()
    {
        var isFullScreen = (SDL_GetWindowFlags(canvas.Window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        canvas.Dispose();
        canvas = Opening.OpenCanvas(options.UsesDriver);
        if (isFullScreen) SDL_SetWindowFullscreen(canvas.Window, true);
        Icon.Show(canvas.Window);
        X11Window.FillNewRoom(canvas.Window);
        Ending.Expect(canvas.Window);
        Measure();
        Screen.LoseGraphics();
    }

    private void Measure()
    {
        int w, h;
        SDL_GetWindowSizeInPixels(canvas.Window, &w, &h);
        (width, height) = (w, h);
        frame = Frame.Fit(w, h);
        events.Size = new(w, h);
        events.Density = Math.Max(SDL_GetWindowPixelDensity(canvas.Window), 0.1f);
        Computer.DescribeScreen(canvas.Window);
        (Device.Graphics, Device.GraphicsVersion) = canvas.Describe();
        Screen.Graphics = canvas.Graphics;
        Screen.Resize(frame.Width, frame.Height);
    }
}
