namespace Pexil.Foundation;

/// <summary>Hands all targets and filters of the container to the logging when the game starts.</summary>
public sealed class StaticSystemInstaller : IInitializable
{
    private IReadOnlyList<ILoggerTarget> loggerTargets = [];
    private IReadOnlyList<ILoggerFilter> loggerFilters = [];

    [Inject]
    public void Construct(IReadOnlyList<ILoggerTarget> loggerTargets, IReadOnlyList<ILoggerFilter> loggerFilters) =>
        (this.loggerTargets, this.loggerFilters) = (loggerTargets, loggerFilters);

    public void Initialize()
    {
        LoggerKernel.RegisterTargets(loggerTargets);
        LoggerKernel.RegisterFilters(loggerFilters);
    }
}
