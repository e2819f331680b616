using System.Text.RegularExpressions;

namespace Pexil.Scenarios;

// How a block reads its lines.
internal sealed partial class StageNested
{
    public const char IgnoreEntrySymbol = '"';
    public const string ContinueSymbol = "<";
    public const string BreakSymbol = ">";
    public const string ReturnSymbol = "^";
    public static readonly char[] Delimiters = [' ', '\r', '\n', '\t'];

    /// <summary>An object variable.</summary>
    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex ObjSubsRegex { get; }

    [GeneratedRegex(@"\([^()]*\)")]
    private static partial Regex CommentsRegex { get; }

    private readonly record struct Words(string Message, string Command, string[] Arguments)
    {
        public bool IsAssignment => Message.Contains(Assign, StringComparison.Ordinal);
    }

    private const string Assign = ":=";

    /// <summary>Starts a line. Null past the last one.</summary>
    private Stage? ParseStage(int id)
    {
        if (id >= Source.SubentriesCount) return null;
        var entry = Source.Subentries[id];
        var idle = new Stage().Setup(this, entry);
        idle.IsFinished = true;
        if (Read(entry) is not { } words) return idle;

        if (ScenarioPlayer.PrintTrace && Device.IsDevelopment) Report.Plain("{0}", AddTime(words.Message));
        if (words.IsAssignment)
        {
            if (!IsRestricted && AssignVariable(words.Message, WrittenObject(entry))) return idle;
        }
        else if (FindCommand(words.Command) is { } command)
        {
            var stage = command.Creator().Setup(this, entry);
            stage.Init(words.Command, words.Arguments);
            if (!command.Foldout && Below(entry).FirstOrDefault(e => FindCommand(e.ValueData.Trim().Split(' ')[0]) is not null) is { } lost)
                ScenarioPlayer.TellMistake(lost, $"it never runs, since it stands further to the right than '{words.Command}'");
            return stage.ScenarioThread == ScenarioThread ? stage : idle;
        }
        else if (FindMacro(words.Command) is { } macro) return Call(this, macro, StageMacro.Bind(macro, entry, words.Arguments, WrittenObject));
        else if (words.Message == "" || words.Message.IsScenarioComment()) return idle;

        ReportUnknown(entry, words.Message);
        ScenarioPlayer.TellMistake(entry, "there is no such command");
        return idle;
    }

    /// <summary>The numbers of all lines below this block that say nothing.</summary>
    public List<int> CheckErrors(bool debugErrors)
    {
        var lines = new List<int>();
        Check(Source);
        return lines;

        void Check(ScenarioEntry parentEntry)
        {
            foreach (var entry in parentEntry.Subentries)
            {
                if (Read(entry) is { IsAssignment: false } words && FindCommand(words.Command) is null && FindMacro(words.Command) is null)
                {
                    if (entry.Line is { } line) lines.Add(line);
                    if (debugErrors && words.Message != "" && !words.Message.IsScenarioComment()) ReportUnknown(entry, words.Message);
                }

                Check(entry);
            }
        }
    }

    /// <summary>The first line that is not to be run at all.</summary>
    public string? FindRefused() => Below(Source).Select(Read).OfType<Words>()
        .Where(words => words.IsAssignment || FindCommand(words.Command) is null && !(words.Message == "" || words.Message.IsScenarioComment()))
        .Select(words => words.Message).FirstOrDefault();

    private static IEnumerable<ScenarioEntry> Below(ScenarioEntry entry) => entry.Subentries.SelectMany(e => Below(e).Prepend(e));

    private bool IsRestricted => ScenarioPlayer.Commands is not null;

    private StageInfo? FindCommand(string name) =>
        ScenarioPlayer.Commands?.Contains(name) == false ? null : ScenarioStages.StageInfoDictionary.GetValueOrDefault(name);

    private ScenarioEntry? FindMacro(string name) => IsRestricted ? null : StageMacro.Macros.GetValueOrDefault(name);

    private static void ReportUnknown(ScenarioEntry entry, string message) =>
        Report.Error("Line: {0}, Command not found: {1}", entry.Line, AddTime(message));

    private static string AddTime(string message)
    {
        var now = Clock.Now;
        return $"{now.Hour}:{now.Minute}:{now.Second}.{now.Millisecond}: {message}";
    }

    /// <summary>Puts variables in and takes the line apart; null for one that is to be passed over.</summary>
    private Words? Read(ScenarioEntry entry)
    {
        var text = entry.ValueData.Trim();
        if (text.Contains(IgnoreEntrySymbol)) return null;
        // What is assigned to stays as it is written.
        var value = text.IndexOf(Assign, StringComparison.Ordinal) is >= 0 and var at ? at + Assign.Length : 0;
        text = text[..value] + PremodifyData(text[value..], entry);
        if (ScenarioPlayer.UseBracketComments) text = CommentsRegex.Replace(text, " ").Trim();
        if (ScenarioThread.Jump is { Label: var label } && !ReachLabel(label, ref text)) return null;
        if (text.Contains(Assign, StringComparison.Ordinal)) return new(text, "", []);

        var words = text.Split(Delimiters, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length > 0 && DetectExitMode(words[^1])) words = words[..^1];
        return words is [var command, .. var arguments] ? new(text, command, arguments) : new(text, "", []);
    }

    private string PremodifyData(string text, ScenarioEntry entry)
    {
        foreach (var texts in (OrderedDictionary<string, string>[])[Variables.Texts, ScenarioPlayer.GlobalVars, ScenarioPlayer.LocalValues])
            foreach (var (name, value) in texts) text = text.Replace(name, value, StringComparison.Ordinal);

        foreach (var objects in (OrderedDictionary<string, EngineObject?>[])[Variables.Objects, ScenarioPlayer.GlobalObjVars, ScenarioPlayer.LocalObjectValues])
        {
            foreach (var (name, value) in objects)
            {
                if (!text.Contains(name, StringComparison.Ordinal)) continue;
                text = text.Replace(name, " ", StringComparison.Ordinal);
                entry.ObjectData = value;
            }
        }

        return ObjSubsRegex.Replace(text, " ");
    }

    // Blocks are entered while a label is looked for: it may stand in them.
    private bool ReachLabel(string label, ref string text)
    {
        if (text.StartsWith(label + " ", StringComparison.Ordinal))
        {
            text = text[(label.Length + 1)..];
            ScenarioThread.Jump = null;
            return true;
        }

        if (text == label) ScenarioThread.Jump = null;
        else if (text == "nested" || text.StartsWith("nested ", StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>"&lt;" ends this pass, "&gt;" the block, "^" the thread, each once the line's command has finished.</summary>
    private bool DetectExitMode(string word)
    {
        if (word == ReturnSymbol) ScenarioThread.StopScenario = true;
        else if (word is ContinueSymbol or BreakSymbol)
        {
            var mode = word == ContinueSymbol ? ExitMode.Continue : ExitMode.Break;
            // An "if" is left together with the block that it stands in.
            for (var block = this; block is not null; block = block.isIf ? block.ParentStage : null) block.exitMode = mode;
        }
        else return false;

        return true;
    }
}
