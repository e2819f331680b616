namespace Pexil.Game;

/// <summary>How the log reports the failure of a task that nobody awaits.</summary>
public sealed class AsyncTaskSettings : DataAsset, IInitializable
{
    public ReportKind CancelExceptionLogType = ReportKind.Warning;

    public void Initialize() => Tasks.OnFailure = CancelExceptionLogType switch
    {
        ReportKind.Exception => Report.Exception,
        ReportKind.Plain => (e, context) => Report.Plain("{0}", Report.Describe(e, context)),
        ReportKind.Warning => (e, context) => Report.Warning("{0}", Report.Describe(e, context)),
        _ => (e, context) => Report.Error("{0}", Report.Describe(e, context)),
    };
}
