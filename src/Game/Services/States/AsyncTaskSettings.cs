namespace Pexil.Game;

/// <summary>How loud the failure of a task that nobody waits for is.</summary>
public sealed class AsyncTaskSettings : DataAsset, IInitializable
{
    public ReportKind CancelExceptionLogType = ReportKind.Warning;

    public void Initialize() => Tasks.OnFailure = CancelExceptionLogType switch
    {
        ReportKind.Exception => e => Report.Exception(e),
        ReportKind.Plain => e => Report.Plain("{0}", e),
        ReportKind.Warning => e => Report.Warning("{0}", e),
        _ => e => Report.Error("{0}", e),
    };
}
