using System.Globalization;

namespace Pexil.Scenarios;

// "[count] := [count] + 1", "{head} := Body/Head".
internal sealed partial class StageNested
{
    /// <summary>Names with "$" behind them are the thread's own, others everybody's. False, and nothing stored, without a name.</summary>
    public bool AssignVariable(string text, EngineObject? lineObject)
    {
        var at = text.IndexOf(Assign, StringComparison.Ordinal);
        var (name, value, store) = (text[..at].Trim(), text[(at + Assign.Length)..], ScenarioPlayer.Globals);
        if (name.EndsWith('$')) (name, store) = (name[..^1].Trim(), Variables);
        if (name == "") return false;

        if (name is ['{', .., '}']) store.Objects[name] = FindBelow(lineObject, value.Trim());
        else store.Texts[name] = value.StartsWith('=') ? value[1..] : Reckon(value.Trim());
        return true;
    }

    private static EngineObject? FindBelow(EngineObject? from, string path) =>
        path != "" && from is SceneObject o ? o.Transform.FindPartial($"/{path.Trim('/')}/")?.Owner : from;

    /// <summary>Sums go from left to right; words that are no sum stay as they are.</summary>
    private static string Reckon(string text)
    {
        var pieces = text.Split(' ');
        var (sum, op, isSum) = (0f, "", false);
        for (var i = 0; i < pieces.Length; i++)
        {
            if ("+-*/".Contains(pieces[i], StringComparison.Ordinal)) op = pieces[i];
            else if (ReadNumber(pieces[i]) is var (number, digits))
            {
                pieces[i] = digits;
                (sum, isSum) = op switch
                {
                    "+" => (sum + number, true),
                    "-" => (sum - number, true),
                    "*" => (sum * number, true),
                    "/" => (sum / number, true),
                    _ => (number, isSum),
                };
            }
        }

        return isSum ? sum.ToString(CultureInfo.InvariantCulture) : string.Join(' ', pieces);
    }

    // Two whole numbers with ":" between them give a whole one by chance. The text keeps all digits of a long number, and a float does not.
    private static (float Number, string Digits)? ReadNumber(string text)
    {
        if (text.Contains('.')) return ParseFloat(text, out var value) ? (value, value.ToString(CultureInfo.InvariantCulture)) : null;
        return ParseInt(text, out var whole) ? (whole, whole.ToString(CultureInfo.InvariantCulture)) : null;
    }
}
