namespace Pexil.Engine;

/// <summary>For tasks that nobody awaits.</summary>
public static class Tasks
{
    /// <summary>Set by the game: where the failure of a task that nobody waits for goes.</summary>
    public static Action<Exception, object?> OnFailure { get; set; } = null!;

    static Tasks() => Statics.Begin(() => OnFailure = Report.Exception);

    /// <summary>Lets a task run without waiting for it; a failure is logged at once, with the component whose task it is, a cancellation is none.</summary>
    public static async void Forget(this Task task, object? context = null)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            OnFailure(e, context);
        }
    }
}
