namespace Pexil.Engine;

public enum LoadState { Running, Succeeded, Failed }

/// <summary>An asset on its way. It counts as loaded until it is released.</summary>
public sealed class AssetLoad<T> where T : class
{
    private readonly TaskCompletionSource<T?> done = new();

    internal AssetLoad(string address)
    {
        Address = address;
        Run().Forget();
    }

    public string Address { get; }
    public LoadState State { get; private set; }
    public T? Result { get; private set; }
    public bool IsReleased { get; private set; }

    /// <summary>Ends with the asset, or with null.</summary>
    public Task<T?> Task => done.Task;

    /// <summary>Comes when the load has succeeded or failed, before those who wait go on.</summary>
    public event Action<AssetLoad<T>>? Completed;

    public void Release()
    {
        if (IsReleased) return;
        IsReleased = true;
        Assets.Forget(typeof(T), Address);
    }

    private async Task Run()
    {
        await Wait.NextFrame();
        try
        {
            Result = Assets.Find<T>(Address);
            State = Result is null ? LoadState.Failed : LoadState.Succeeded;
            if (Result is null) Report.Error("There is no {0} at '{1}'", typeof(T).Name, Address);
        }
        catch (Exception e)
        {
            State = LoadState.Failed;
            Report.Exception(e, Address);
        }

        try
        {
            Completed?.Invoke(this);
        }
        finally
        {
            done.SetResult(Result);
        }
    }
}
