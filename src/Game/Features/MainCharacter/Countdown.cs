namespace Pexil.Game;

/// <summary>Waits some seconds of frame time, longer by every pause.</summary>
public sealed class Countdown(float seconds)
{
    private float passed;
    private bool isPaused;

    public Task Run(CancellationToken cancellationToken) => Wait.UntilLater(() =>
    {
        if (!isPaused) passed += Clock.Delta;
        return passed >= seconds - 1e-4f;
    }, cancellationToken);

    public void Pause() => isPaused = true;
    public void Resume() => isPaused = false;
    public void End() => passed = seconds;
}
