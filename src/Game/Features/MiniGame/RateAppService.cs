namespace Pexil.Game;

/// <summary>The game's front to the menu that asks parents for a rating: counts the games for it, opens and closes it.</summary>
public sealed class RateAppService
{
    /// <summary>A game left sooner does not count.</summary>
    public const int MinSecondsInGame = 10;

    private MiniGameLifecycle? miniGameLifecycle;

    public RateAppService() => RateAppEngine.Closed += InvokeOnClosed;

    public event EventHandler? OnOpened, OnClosed;

    public bool IsOpen { get; private set; }

    /// <summary>From now on the games of this scene count.</summary>
    public void Configure(MiniGameLifecycle lifecycle)
    {
        if (miniGameLifecycle is not null)
        {
            miniGameLifecycle.OnFinishing -= IncrementFinished;
            miniGameLifecycle.OnClosing -= IncreaseNotFinished;
        }

        miniGameLifecycle = lifecycle;
        lifecycle.OnFinishing += IncrementFinished;
        lifecycle.OnClosing += IncreaseNotFinished;
    }

    /// <summary><see cref="OnClosed"/> always follows, even if nothing was shown.</summary>
    public void Open()
    {
        if (!RateAppEngine.TryShow())
        {
            InvokeOnClosed();
            return;
        }

        IsOpen = true;
        OnOpened?.Invoke(this, EventArgs.Empty);
    }

    public void Close() => RateAppEngine.Close();

    public void IncrementFinished(object? sender, MiniGameLifecycleEventArgs args) => RateAppEngine.IncrementGameFinished();

    public void IncreaseNotFinished(object? sender, MiniGameLifecycleEventArgs args)
    {
        if (args.SecondsInGame >= MinSecondsInGame) RateAppEngine.IncrementGameNotFinished();
    }

    public void InvokeOnClosed()
    {
        IsOpen = false;
        OnClosed?.Invoke(this, EventArgs.Empty);
    }
}
