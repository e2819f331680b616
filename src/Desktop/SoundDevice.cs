using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Lets the loudspeaker's own thread pull the mixer. Without a loudspeaker a silent stand-in keeps the time.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    private const int FrameBytes = 2 * sizeof(float);

    // So much is ready ahead of the device: a pause for the memory's clean-up is not heard.
    private const int Cushion = 1024 * FrameBytes;

    private static readonly float[] Buffer = new float[8192];
    private static SoundRecorder? recorder;

    private static int calls;

    private SDL_AudioStream* stream;

    public SoundDevice(string? recordTo)
    {
        if (recordTo is not null) recorder = new(recordTo, Mixer.Rate);
    }

    /// <summary>How often the device found nothing ready: each time may be heard as a crack.</summary>
    public static int Gaps { get; private set; }

    public void Open()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024"u8);
        if (TryOpen()) return;
        // Also where the surroundings name a driver, which may be the one that does not open.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "dummy"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        if (!TryOpen()) Report.Warning("There is no sound: {0}", SDL_GetError());
    }

    /// <summary>Where not even the stand-in opens, time passes for sounds with the pictures: whoever waits for a voice goes on.</summary>
    public void Step(double seconds)
    {
        if (stream is not null) return;
        var part = Buffer.AsSpan(0, Math.Min((int)(seconds * Mixer.Rate) * 2, Buffer.Length));
        Mixer.Mix(part);
        recorder?.Write(part);
    }

    public void Pause(bool paused)
    {
        if (stream is null) return;
        if (paused) SDL_PauseAudioStreamDevice(stream);
        else SDL_ResumeAudioStreamDevice(stream);
    }

    public void Dispose()
    {
        if (stream is not null) SDL_DestroyAudioStream(stream);
        stream = null;
        recorder?.Dispose();
        recorder = null;
    }

    private bool TryOpen()
    {
        if (OperatingSystem.IsLinux()) QuietAlsa();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (stream is null)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return false;
        }

        SDL_ResumeAudioStreamDevice(stream);
        return true;
    }

    // A machine without a sound card is no error, yet the library would fill the console with its search for one.
    private static void QuietAlsa()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out var library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set))
            _ = ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint data, SDL_AudioStream* stream, int additional, int total)
    {
        var ready = SDL_GetAudioStreamAvailable(stream);
        if (ready < total && calls++ > 0) Gaps++;
        var missing = (total + Cushion - ready) / FrameBytes * 2;
        while (missing > 0)
        {
            var part = Buffer.AsSpan(0, Math.Min(missing, Buffer.Length));
            Mixer.Mix(part);
            recorder?.Write(part);
            fixed (float* samples = part) SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
            missing -= part.Length;
        }
    }
}
