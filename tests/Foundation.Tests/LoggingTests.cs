using System.Globalization;

namespace Pexil.Foundation.Tests;

public class LoggingTests : GameTest
{
    private readonly ReportLog recorder = new();
    private readonly ILog log = LogFactory.CreateFor<LoggingTests>();

    public LoggingTests() => Report.Handler = recorder;

    private sealed class FailingTarget : ILoggerTarget
    {
        public void Log(LogLevel logLevel, Type source, string? tag, string message, Exception? exception) => throw new IOException("disk full");
    }

    [Fact]
    public void Several_threads_log_while_a_target_and_a_filter_fail()
    {
        LoggerKernel.RegisterTargets([new FailingTarget(), recorder]);
        LoggerKernel.RegisterFilter((level, _, _, _) => level > LogLevel.Debug);
        LoggerKernel.RegisterFilter((_, _, _, error) => error is null ? true : throw new InvalidDataException("bad filter"));

        var threads = Enumerable.Range(0, 4).Select(t => new Thread(() =>
        {
            for (var i = 0; i < 50; i++)
            {
                LogFactory.Create(typeof(LoggingTests), $"thread {t}").Info("entry {0}", i);
                log.Debug(() => throw new InvalidOperationException("built for nothing"));
            }
        })).ToList();
        threads.ForEach(t => t.Start());
        threads.ForEach(t => t.Join());

        Assert.Equal(200, recorder.Entries.Count);
        foreach (var thread in recorder.Entries.GroupBy(e => e.Tag))
            Assert.Equal(Enumerable.Range(0, 50).Select(i => $"entry {i}"), thread.Select(e => e.Text));
        Assert.Equal(200, recorder.Reports.Count(c => c.Kind is ReportKind.Error && c.Text.Contains("disk full")));

        recorder.Clear();
        var nested = new AggregateException("both", new IOException(" first "), new IOException("  ", new IOException("deep")));
        log.Error(nested, "loading failed");
        Assert.Equal(("loading failed", nested), (recorder.Entries[^1].Text, recorder.Entries[^1].Error));
        Assert.Collection(recorder.Reports, c => Assert.StartsWith("bad filter", c.Text), c => Assert.StartsWith("disk full", c.Text));
    }

    [Fact]
    public void Entries_become_text()
    {
        LoggerKernel.RegisterTarget(recorder);
        CultureInfo.CurrentCulture = new("de-DE");
        log.Info("{0} stays");
        log.Info("{0} stays", []);
        log.Info("{0} goes", 1.5f);
        log.Info("{0}{1}{2}", true, LogLevel.Error, "{3}");
        log.Info("{0}{1}{2}{3}", 1, 2, 3, 4);
        log.Info((string)null!);
        log.Info(() => null);
        log.Info(1.5);
        log.LogFormat(LogLevel.Warning, "{0:00}", new IOException(), 7);
        Assert.Equal(["{0} stays", "{0} stays", "1.5 goes", "TrueError{3}", "1234", "", "", "1.5", "07"], recorder.Entries.Select(e => e.Text));
        Assert.Throws<FormatException>(() => log.Info("{1}", 1));
        Assert.Equal(9, recorder.Entries.Count);
    }

    [Fact]
    public void Loggers_and_filters_keep_their_order()
    {
        Assert.Same(LogFactory.CreateFor<ReportLog>("a"), LogFactory.Create(typeof(ReportLog), "a"));
        Assert.NotSame(LogFactory.CreateFor<ReportLog>(""), LogFactory.CreateFor<ReportLog>());
        Assert.Throws<ArgumentNullException>(() => LogFactory.Create(null!));
        Assert.Throws<ArgumentNullException>(() => new FuncFilter(null!));

        var asked = "";
        FuncFilter a = Filter('a'), b = Filter('b'), c = Filter('c');
        LoggerKernel.RegisterFilter(a);
        LoggerKernel.RegisterFilter(b);
        LoggerKernel.RegisterFilters([c, b]);
        log.Info("x");
        Assert.Equal("cba", asked);

        FuncFilter Filter(char name) => new((_, _, _, _) => (asked += name) != "");
    }

    [Fact]
    public void The_console_shows_an_entry_with_all_that_went_wrong()
    {
        LogFactory.CreateFor<ReportLog>("shop").Error(new IOException(" no coins ", new IOException("empty")), "bought");
        log.Warning("odd");
        var thread = new Thread(() => log.Info("elsewhere"));
        thread.Start();
        thread.Join();

        var line = Environment.NewLine;
        Assert.Equal((ReportKind.Error, $"shop: boughtno coins\r\n\t{line}empty\r\n\t{line}"), recorder.Reports[0]);
        Assert.Equal((ReportKind.Warning, "odd"), recorder.Reports[1]);
        Assert.StartsWith("elsewhere   at System.Environment", recorder.Reports[2].Text);
    }

    [Fact]
    public void The_engines_reports_pass_the_filters()
    {
        Report.Plain("before");
        log.Info("first");
        LoggerKernel.RegisterFilter(new ReleaseFilter());
        Report.Plain("dropped");
        Report.Warning("{0} kept", 1);
        ColorLogger.LogErrorMsg("who", "a", null, 2);
        Assert.Equal(["before", "first", "1 kept"], recorder.Reports.Take(3).Select(c => c.Text));
        Assert.Matches(@"^\d\d:\d\d:\d\d\.\d\d\d who: a2$", recorder.Reports[3].Text);
        Report.Exception(new InvalidOperationException("oh"), new SceneObject("Lid", new SceneObject("Box").Transform).Add<ClipPlayer>());
        Assert.Equal((ReportKind.Error, "Empty: Box/Lid (ClipPlayer): System.InvalidOperationException: oh"), recorder.Reports[4]);

        var forwarding = Report.Handler;
        Statics.Reset();
        Report.Handler = forwarding;
        Assert.Throws<LoggerInitializeException>(() => log.Info("lost"));
    }

    private sealed class First(ILog log) : IInitializable
    {
        public void Initialize() => log.Info("info");
    }

    private sealed class Second(ILog log) : IInitializable
    {
        public void Initialize()
        {
            log.Debug("debug");
            log.Warning("warning");
        }
    }

    [Theory]
    [InlineData(LogLevel.Debug, "info debug warning")]
    [InlineData(LogLevel.Info, "info warning")]
    [InlineData(LogLevel.Warning, "warning")]
    public void Services_get_logs_of_their_own_under_the_bound_filter(LogLevel level, string written)
    {
        var services = new Installer(bind =>
        {
            bind.Single<First>().WithInterfaces();
            bind.Single<Second>().WithInterfaces();
            bind.Instance<ILoggerTarget>(recorder);
        });
        Context.StartProject(services, new LoggerAssetInstaller { ReleaseFilterLogLevel = level });
        Assert.Equal(written, string.Join(' ', recorder.Entries.Select(e => e.Text)));
        Assert.All(recorder.Entries, e => Assert.Equal(e.Text == "info" ? typeof(First) : typeof(Second), e.Source));
    }

    [Fact]
    public void Without_a_container_targets_are_set_once()
    {
        LoggingTargetsBootstrap.Configure([]);
        LoggingTargetsBootstrap.Configure([null, recorder]);
        LoggingTargetsBootstrap.Configure([new FailingTarget()]);
        log.Debug("dropped");
        log.Info("kept");
        Assert.Equal("kept", recorder.Entries.Single().Text);
        Assert.Empty(recorder.Reports);
    }
}
