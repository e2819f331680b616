namespace Pexil.Game;

/// <summary>Cancels what runs and is ready at once for what comes next.</summary>
public sealed class NarvoCancellationTokenSource
{
    private CancellationTokenSource source = new();

    public CancellationToken Token => source.Token;

    public void Cancel(bool refreshToken = true)
    {
        var cancelled = source;
        if (refreshToken) RefreshToken();
        cancelled.Cancel();
    }

    /// <summary>Tokens already taken stay uncancelled.</summary>
    public void RefreshToken() => source = new();
}
