using System.Runtime.InteropServices;

namespace Pexil.Desktop;

/// <summary>The signals by which a system ends the program. The game ends and saves first.</summary>
internal sealed class Signals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;
    private readonly ManualResetEventSlim hasSaved = new();

    /// <param name="end">Called on another thread: asks the game to end.</param>
    public Signals(Action end)
    {
        registrations = [.. ((PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP]).Select(s => PosixSignalRegistration.Create(s, End))];

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            end();
            // Windows ends the program as soon as it has an answer.
            hasSaved.Wait();
        }
    }

    /// <summary>All is saved: the system gets its answer.</summary>
    public void Answer() => hasSaved.Set();

    public void Dispose()
    {
        foreach (var registration in registrations) registration.Dispose();
    }
}
