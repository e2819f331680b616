using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Shows the game and lets it step. It owns nothing of the game.</summary>
internal sealed unsafe class Window : IDisposable
{
    private const double Pace = 1 / 60.0;

    private static Window? playing;

    private readonly Options options;
    private readonly Events events = new();
    private readonly Browser browser = new();
    private readonly SoundDevice sound;
    private readonly FrameTimes times = new();
    private readonly PosixSignalRegistration[] signals;
    private readonly ManualResetEventSlim hasSaved = new();
    private readonly Stopwatch clock = new();

    private SDL_Window* window;
    private Canvas canvas;
    private Frame frame;
    private int width, height;
    private bool isReading, mustShow;
    private volatile bool mustEnd;

    // In seconds of the clock: the last picture, when the next one is to come, and when the window is to fit the screen again.
    private double last, due, fit = double.PositiveInfinity;

    public Window(Options options)
    {
        this.options = options;
        SDL_SetAppMetadata("Pexil"u8, "1.0"u8, "pexil"u8);
        foreach (var conversion in (ReadOnlySpan<string>)["SDL_MOUSE_TOUCH_EVENTS", "SDL_TOUCH_MOUSE_EVENTS", "SDL_PEN_MOUSE_EVENTS", "SDL_PEN_TOUCH_EVENTS"])
            SDL_SetHint(conversion, "0");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The click that brings the player back to the window also presses what is under the pointer.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Otherwise a window that is asked to come forward on Windows may only blink in the taskbar.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        X11Input.Listen();
        SdlException.Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        signals = [.. ((PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP]).Select(s => PosixSignalRegistration.Create(s, End))];

        canvas = OpenCanvas();
        ShowBlack();
        sound = new(options.SoundFile);
    }

    /// <summary>Until the window is closed: then the game pauses, ends and saves.</summary>
    public void Run()
    {
        Measure();
        Links.Opener = browser.Open;
        Device.Quit = () => mustEnd = true;
        Device.Copy = text => SDL_SetClipboardText(text);
        Ending.Expect(window);
        playing = this;
        SDL_AddEventWatch(&StepWhileHeld, 0);
        try
        {
            Play();
        }
        finally
        {
            sound.Pause(true);
            Stage.Quit();
            hasSaved.Set();
        }

        if (options.ShowTimes) Report.Console.Message(ReportKind.Plain, null, "{0}; {1} gaps in the sound", [times, SoundDevice.Gaps]);
    }

    public void Dispose()
    {
        foreach (var signal in signals) signal.Dispose();
        sound.Dispose();
        canvas.Dispose();
        SDL_DestroyWindow(window);
        // Not the sound, whose server may never answer.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Play()
    {
        clock.Start();
        while (!mustEnd && clock.Elapsed.TotalSeconds < options.Seconds)
        {
            TakeEvents();
            if (mustEnd) break;
            if (OnlyGame.IsCalled()) ComeForward();
            if (clock.Elapsed.TotalSeconds > fit) FitFrame();
            if (Stage.IsPaused)
            {
                SDL_WaitEventTimeout(null, 100);
                continue;
            }

            Step();
            var wait = due - clock.Elapsed.TotalSeconds;
            if (wait > 0.0005) SDL_DelayNS((ulong)(wait * 1e9));
        }
    }

    private void Step()
    {
        var now = clock.Elapsed.TotalSeconds;
        try
        {
            Show(now - last);
        }
        catch (SdlException e)
        {
            Ending.Fail(e.Message);
        }

        if (last == 0)
        {
            // What nobody misses in the first picture.
            sound.Open();
            Icon.Show(window);
        }

        sound.Step(now - last);
        last = now;

        // Whatever the screen's own pace, the game makes at most 60 steps a second. Lost time is not caught up,
        // save for the fractions by which a frame comes late.
        due = Math.Max(due + Pace, now - Pace / 2);
    }

    private void Show(double seconds)
    {
        var begin = clock.Elapsed.TotalSeconds;
        Computer.KeepAwake();
        Draw(seconds);
        // After the drawing, so that a text field that has just appeared takes letters at once.
        ListenForText();
        var own = clock.Elapsed.TotalSeconds - begin;
        mustShow |= WaylandSight.MustAsk;
        if (mustShow || Screen.Changes.Count > 0)
        {
            WaylandSight.Ask(window);
            canvas.Show(all: mustShow);
        }

        mustShow = false;
        if (options.ShowTimes) times.Add(seconds, own);
    }

    // Windows and macOS keep this thread for as long as the window is moved or resized. Only from here can the game go on meanwhile.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool StepWhileHeld(nint data, SDL_Event* e)
    {
        const int held = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != held || Stage.IsPaused) return true;
        if (playing is { } game && game.clock.Elapsed.TotalSeconds >= game.due)
        {
            game.Measure();
            game.Step();
        }

        return true;
    }

    private void Draw(double seconds)
    {
        if (!canvas.IsAlive) RenewCanvas();
        var picture = canvas.Begin(width, height, out var isNew);
        if (isNew)
        {
            picture.Clear(SKColors.Black);
            mustShow = true;
        }

        Screen.KeepsPicture = !isNew;
        picture.Save();
        picture.ClipRect(SKRect.Create(frame.X, frame.Y, frame.Width, frame.Height));
        picture.Translate(frame.X, frame.Y);
        Screen.Canvas = picture;
        Stage.Step(seconds);
        Screen.Canvas = null;
        picture.Restore();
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
                    // Only after this event does X11 tell how large the window is now.
                    fit = clock.Elapsed.TotalSeconds + 0.5;
                    break;
                case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                    sound.Lose(e.adevice.which);
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11 && !e.key.repeat:
                    SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);
                    break;
#if DEBUG
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F12 && !e.key.repeat:
                    Presentation.DeveloperPanel.Toggle();
                    break;
#endif
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when browser.IsOpening:
                    isReading = true;
                    browser.Show();
                    goto default;
                default:
                    events.Take(e);
                    break;
            }
        }

        if (Ending.HasLostDisplay) mustEnd = true;
        Rest();
    }

    // The game rests while nobody sees its window. Whoever reads a page that it opened has left it, and comes back with the window's next focus.
    private void Rest()
    {
        const SDL_WindowFlags unseen = SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
        var state = SDL_GetWindowFlags(window);
        var hasInput = (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        isReading &= !hasInput;
        // A window that has the input is seen, however long a busy desktop may take to answer.
        var mustRest = isReading || (state & unseen) != 0 || (WaylandSight.IsLost && !hasInput);
        if (mustRest == Stage.IsPaused) return;
        if (mustRest) Events.LetGo();
        Stage.Pause(mustRest);
        sound.Pause(mustRest);
    }

    private void ListenForText()
    {
        if (Typing.IsWanted == SDL_TextInputActive(window)) return;
        if (Typing.IsWanted) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    // Whoever started the game again waits until this window has the input.
    private void ComeForward()
    {
        var state = SDL_GetWindowFlags(window);
        var hasInput = (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        var system = SDL_GetCurrentVideoDriver();
        // On X11 the window would come back lower than it was, by the height of its title bar.
        if (system != "x11" && (state & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        if (!hasInput && system == "wayland" && OnlyGame.TakePermit() is { } permit) ShowAnew(permit);
        else SDL_RaiseWindow(window);
        if (system == "x11") X11Window.Activate(window);
        if (hasInput) OnlyGame.Answer();
    }

    // Wayland lets no window take the input by itself, save one that has just opened. The window's library hands in a permit only then, too.
    private void ShowAnew(string permit)
    {
        if (permit != "") SDL_SetEnvironmentVariable(SDL_GetEnvironment(), OnlyGame.Permit, permit, true);
        SDL_HideWindow(window);
        SDL_ShowWindow(window);
    }

    private void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        mustEnd = true;
        // Windows ends the program as soon as it has an answer.
        hasSaved.Wait();
    }

    private void Measure()
    {
        int w, h;
        SDL_GetWindowSizeInPixels(window, &w, &h);
        (width, height) = (w, h);
        frame = Frame.Fit(w, h);
        events.Frame = frame;
        events.Size = new(w, h);
        events.Density = Math.Max(SDL_GetWindowPixelDensity(window), 0.1f);
        Computer.DescribeScreen(window);
        (Device.Graphics, Device.GraphicsVersion) = canvas.Describe();
        Screen.Graphics = canvas.Graphics;
        Screen.Resize(frame.Width, frame.Height);
    }

    private Canvas OpenCanvas()
    {
        const SDL_WindowFlags always = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        Ending.Overlook();
        if (options.UsesDriver ?? Computer.HasGraphicsCard)
        {
            try
            {
                GraphicsCanvas.Prepare();
                OpenWindow(always | SDL_WindowFlags.SDL_WINDOW_OPENGL);
                var graphics = GraphicsCanvas.Make(window);
                if (options.UsesDriver == true || !graphics.IsStandIn) return graphics;
                graphics.Dispose();
            }
            catch (SdlException e)
            {
                Report.Warning("Pexil draws without the graphics card: {0}", e.Message);
            }

            SDL_DestroyWindow(window);
        }

        OpenWindow(always);
        return new PlainCanvas(window);
    }

    // The window is black until the game's first picture is ready. To paint it black already starts the graphics driver, and lets Skia look for the
    // system's fonts: both take a while, and the game is built meanwhile.
    private void ShowBlack()
    {
        int w, h;
        SDL_GetWindowSizeInPixels(window, &w, &h);
        using var black = new SKPaint();
        canvas.Begin(w, h, out _).DrawPaint(black);
        canvas.Show(all: true);
    }

    private void OpenWindow(SDL_WindowFlags flags)
    {
        // 1280 by 720, more on very large screens, less where that does not fit.
        SDL_Rect room;
        var h = 720;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
            h = Math.Min(Math.Max(h, room.h * 2 / 3), Math.Min(room.h, room.w * 9 / 16));
        window = SDL_CreateWindow("Pexil"u8, h * 16 / 9, h, flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        SdlException.Check(window is not null);
        SDL_SetWindowMinimumSize(window, 320, 240);
        // Windows tells of the frame before the window is seen, so that nobody sees it move; X11's window managers only then.
        FitFrame();
        SDL_ShowWindow(window);
        FitFrame();
    }

    // A window whose title bar lies above the screen could be neither moved nor closed.
    private void FitFrame()
    {
        const SDL_WindowFlags fits = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        SDL_Rect room;
        int x, y, w, h, top, left, bottom, right;
        fit = double.PositiveInfinity;
        if ((SDL_GetWindowFlags(window) & fits) != 0) return;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &w, &h);
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room)) return;
        if (y - top >= room.y && y + h + bottom <= room.y + room.h) return;
        h = Math.Min(h, Math.Min(room.h - top - bottom, (room.w - left - right) * 9 / 16));
        w = h * 16 / 9;
        SDL_SetWindowSize(window, w, h);
        SDL_SetWindowPosition(window, room.x + (room.w - w + left - right) / 2, room.y + (room.h - h + top - bottom) / 2);
    }

    // The device is gone, with all that was kept on it: another canvas, on a window of its own kind.
    private void RenewCanvas()
    {
        canvas.Dispose();
        SDL_DestroyWindow(window);
        canvas = OpenCanvas();
        Ending.Expect(window);
        Measure();
        Screen.LoseGraphics();
    }
}
