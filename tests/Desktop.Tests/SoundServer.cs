using System.Diagnostics;

namespace Pexil.Desktop.Tests;

/// <summary>A sound server of the tests' own, which only they hear.</summary>
internal sealed class SoundServer : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("pexil-sound").FullName;
    private Process? server;

    public SoundServer() => server = Begin();

    public static bool IsInstalled => RealGame.IsInstalled("pulseaudio");

    public string Address => "unix:" + Socket;

    private string Socket => Path.Combine(folder, "native");

    /// <summary>Listens for half a second.</summary>
    public bool IsHeard
    {
        get
        {
            using var ears = Start("parec", "--device=silent.monitor", "--format=s16le", "--rate=48000", "--channels=2");
            var heard = new byte[48000 * 4 / 2];
            ears.StandardOutput.BaseStream.ReadExactly(heard);
            ears.Kill();
            return heard.Any(part => part != 0);
        }
    }

    /// <summary>It is there, but answers nobody.</summary>
    public void Hang() => Process.Start("sh", ["-c", $"kill -STOP {server!.Id}"]).WaitForExit();

    /// <summary>It ends without a word, and another one takes its place.</summary>
    public void Renew()
    {
        End();
        server = Begin();
    }

    public void End()
    {
        server?.Kill();
        server?.WaitForExit();
        server?.Dispose();
        server = null;
    }

    public void Dispose()
    {
        End();
        Directory.Delete(folder, recursive: true);
    }

    private Process Begin()
    {
        File.Delete(Socket);
        var started = Start("pulseaudio", "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "--log-target=null",
            "-L", $"module-native-protocol-unix socket={Socket} auth-anonymous=1", "-L", "module-null-sink sink_name=silent");
        for (var watch = Stopwatch.StartNew(); !File.Exists(Socket); Thread.Sleep(20)) Assert.True(watch.Elapsed.TotalSeconds < 10, "no sound server");
        return started;
    }

    private Process Start(string program, params string[] words)
    {
        var start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true };
        foreach (var place in (string[])["HOME", "XDG_RUNTIME_DIR", "PULSE_RUNTIME_PATH", "PULSE_STATE_PATH"]) start.Environment[place] = folder;
        start.Environment["PULSE_SERVER"] = Address;
        return Process.Start(start)!;
    }
}
