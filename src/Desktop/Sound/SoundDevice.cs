using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// Plays what the mixer mixes, on SDL's audio thread. Without an audio device sounds keep time with the frames, until there is one. The game never
/// waits for a sound server, which may hang: the device is opened on another thread, and closed by the program's end.
/// </summary>
public sealed unsafe class SoundDevice : IDisposable
{
    private const int FrameBytes = 2 * sizeof(float);

    // The bytes that are buffered ahead of the device, so that a pause for garbage collection is not heard.
    private const int Cushion = 1024 * FrameBytes;

    // The order in which SDL tries Linux's sound servers, but for PulseAudio, which stands first here. PipeWire answers to that name, too, and only
    // then tells when it has ended: by its own name the game would stay mute after it has started anew.
    private const string LinuxDrivers = "pulseaudio,pipewire,alsa,sndio,jack";

    // After so long without a call from the device, the game mixes by itself. Wireless headphones that wake up may take two seconds.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    // Leads the audio thread here. Never freed, since only the program's end closes the device.
    private readonly GCHandle<SoundDevice> self;

    // The samples that are being mixed. It is locked meanwhile: the device's thread mixes, and without a device the game's own.
    private readonly float[] buffer = new float[8192];
    private SoundRecorder? recorder;

    private int calls;

    // When the device last asked for samples, or 0 while there is none.
    private long lastCall;
    private volatile bool isPaused;

    // Devices that went, and when.
    private readonly Queue<(SDL_AudioDeviceID Device, long Time)> lostDevices = new();

    // Whether it has found a device, once it has ended.
    private Task<bool>? search;
    private long searchBegin;

    // Seconds from one search to the next.
    private int secondsBetweenSearches;

    public SoundDevice(string? recordTo)
    {
        self = new(this);
        if (recordTo is not null) recorder = new(recordTo, Mixer.Rate);
    }

    /// <summary>Buffer underruns: how often the device found too little ready. Each may be heard as a crack.</summary>
    public int Gaps { get; private set; }

    /// <summary>
    /// Whether a device is being searched for. Meanwhile no events may be polled: SDL then looks after the devices, too, whose memory the search
    /// frees where it finds none. After a second this is false: a search that takes longer waits for a server, which may hang.
    /// </summary>
    public bool IsSearching => search is { IsCompleted: false } && Stopwatch.GetElapsedTime(searchBegin).TotalSeconds < 1;

    /// <summary>Searches for a device on another thread. After a loss, <paramref name="driver"/> is the one that was in use.</summary>
    public void Open(string? driver = null)
    {
        Volatile.Write(ref lastCall, Stopwatch.GetTimestamp());
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024"u8);
        driver ??= OperatingSystem.IsLinux() ? LinuxDrivers : null;
        // After a loss any other way might take the sound card from a server that is only starting anew.
        if (driver is not null) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        secondsBetweenSearches = 2;
        Search();
    }

    /// <summary>
    /// Once a frame. Where no device pulls, since there is none or its server hangs, time passes for sounds with the pictures: whoever
    /// waits for a voice goes on.
    /// </summary>
    public void Step(double seconds)
    {
        // A lost device is looked at a moment later, since sound may have moved to another by itself. If it is still known
        // then, it is the one that we play on.
        while (lostDevices.TryPeek(out var first) && Stopwatch.GetElapsedTime(first.Time).TotalSeconds > 1)
        {
            lostDevices.Dequeue();
            if (SDL_GetAudioDeviceName(first.Device) is not null) OpenAnew();
        }

        if (search is { IsCompleted: true, Result: false })
        {
            Volatile.Write(ref lastCall, 0);
            if (Stopwatch.GetElapsedTime(searchBegin).TotalSeconds > secondsBetweenSearches)
            {
                // Headphones may connect at any time, and mostly do so soon.
                secondsBetweenSearches = Math.Min(secondsBetweenSearches + 1, 10);
                Search();
            }
        }

        if (Stopwatch.GetElapsedTime(Volatile.Read(ref lastCall)) < Patience) return;
        // A frame after a night's sleep may last for hours.
        lock (buffer) Mix((int)Math.Min(seconds * Mixer.Rate, buffer.Length / 2) * 2);
    }

    /// <summary>A device that still opens is paused, too.</summary>
    public void Pause(bool paused) => isPaused = paused;

    /// <summary>The system has lost a device, perhaps since its sound server has ended.</summary>
    public void Lose(SDL_AudioDeviceID device) => lostDevices.Enqueue((device, Stopwatch.GetTimestamp()));

    public void Dispose()
    {
        isPaused = true;
        lock (buffer)
        {
            recorder?.Dispose();
            recorder = null;
        }
    }

    private void OpenAnew()
    {
        lostDevices.Clear();
        if (search is not { IsCompleted: true, Result: true }) return;
        Open(SDL_GetCurrentAudioDriver());
    }

    private void Search()
    {
        searchBegin = Stopwatch.GetTimestamp();
        search = Task.Factory.StartNew(TryOpen, TaskCreationOptions.LongRunning);
    }

    private bool TryOpen()
    {
        if (OperatingSystem.IsLinux()) QuietAlsa();
        // The lost device is closed here, beside the game, since that may wait for its server, too.
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Pull, GCHandle<SoundDevice>.ToIntPtr(self));
        if (stream is null)
        {
            // At once: later it would take a tenth of a second.
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return false;
        }

        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    // A computer without a sound card is no error, yet ALSA would fill the console with its search for one. It stays loaded: each search that loaded
    // it anew would lose some memory.
    private static void QuietAlsa()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set))
            _ = ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint self, SDL_AudioStream* stream, int additional, int total) => GCHandle<SoundDevice>.FromIntPtr(self).Target.Fill(stream, total);

    private void Fill(SDL_AudioStream* stream, int total)
    {
        Volatile.Write(ref lastCall, Stopwatch.GetTimestamp());
        lock (buffer)
        {
            if (isPaused)
            {
                calls = 0;
                return;
            }

            var queuedBytes = SDL_GetAudioStreamAvailable(stream);
            if (queuedBytes < total && calls++ > 0) Gaps++;
            var missingSamples = (total + Cushion - queuedBytes) / FrameBytes * 2;
            while (missingSamples > 0)
            {
                var part = Mix(Math.Min(missingSamples, buffer.Length));
                fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
                missingSamples -= part.Length;
            }
        }
    }

    private Span<float> Mix(int count)
    {
        var part = buffer.AsSpan(0, count);
        Mixer.Mix(part);
        recorder?.Write(part);
        return part;
    }
}
