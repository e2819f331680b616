namespace Pexil.Core;

/// <summary>Counts seconds of frame time. It is started once in its life.</summary>
public interface ITimerService
{
    float CurrentSeconds { get; }
    void Start(CancellationToken cancellationToken = default);
    void Resume();
    void Pause();

    /// <summary>Pauses at 0.</summary>
    void Stop();

    void Reset();
}

public sealed class TimerService : ITimerService
{
    private bool isStarted, isExecuting;

    public float CurrentSeconds { get; private set; }

    public void Start(CancellationToken cancellationToken = default)
    {
        if (isStarted) return;
        isStarted = isExecuting = true;
        // One wait that looks once a frame; the frame in which the end is seen still counts.
        Wait.UntilLater(() =>
        {
            if (isExecuting) CurrentSeconds += Clock.Delta;
            return cancellationToken.IsCancellationRequested;
        }).Forget();
    }

    public void Pause() => isExecuting = false;
    public void Resume() => isExecuting = true;
    public void Reset() => CurrentSeconds = 0;

    public void Stop()
    {
        Pause();
        Reset();
    }
}
