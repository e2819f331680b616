using System.Text;

namespace Pexil.Engine.Tests;

public class ReportTests
{
    [Fact]
    public void Whoever_reports_goes_on_though_the_terminal_is_closed()
    {
        var (output, errors) = (Console.Out, Console.Error);
        var terminal = new ClosedTerminal();
        Console.SetOut(terminal);
        Console.SetError(terminal);
        try
        {
            Report.Console.Message(ReportKind.Plain, null, "a line", []);
            Report.Console.Message(ReportKind.Warning, null, "a warning", []);
            Report.Console.Exception(new InvalidOperationException(), null);
        }
        finally
        {
            Console.SetOut(output);
            Console.SetError(errors);
        }

        Assert.Equal(3, terminal.Lines);
    }

    private sealed class ClosedTerminal : TextWriter
    {
        public int Lines { get; private set; }
        public override Encoding Encoding => Encoding.UTF8;

        public override void WriteLine(string? value)
        {
            Lines++;
            throw new IOException("Input/output error");
        }
    }
}
