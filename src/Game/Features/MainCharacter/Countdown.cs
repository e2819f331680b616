namespace Pexil.Game;

/// <summary>Waits some seconds of frame time, longer by every pause.</summary>
public sealed class Countdown(float seconds)
{
    private float elapsed;
    private bool isPaused;

    public Task Run(CancellationToken cancellationToken) => Wait.UntilLater(() =>
    {
        if (!isPaused) elapsed += Clock.Delta;
        return elapsed >= seconds - 1e-4f;
    }, cancellationToken);

    public void Pause() => isPaused = true;
    public void Resume() => isPaused = false;
    public void End() => elapsed = seconds;
}
