using System.Globalization;

namespace Pexil.Scenarios;

/// <summary>Makes the tree of a script from its lines: what stands further to the right belongs to the line above.</summary>
internal static class ScriptParser
{
    public static void Parse(TextWithFields text, SceneObject player, ScenarioEntry root)
    {
        var ancestors = new Stack<(ScenarioEntry Entry, int Depth)>([(root, -1)]);
        for (var number = 0; number < text.Lines.Length; number++)
        {
            if (ReadLine(text, number, player) is not var (entry, depth)) continue;
            while (depth < ancestors.Peek().Depth) ancestors.Pop();
            if (depth == ancestors.Peek().Depth) ancestors.Pop();
            ancestors.Peek().Entry.Subentries.Add(entry);
            ancestors.Push((entry, depth));
        }
    }

    private static (ScenarioEntry, int Depth)? ReadLine(TextWithFields text, int number, SceneObject player)
    {
        var entry = new ScenarioEntry { Line = number };
        var (depth, isLeading) = (0, true);
        foreach (var element in TextWithFields.ParseElements(text.Lines[number]))
        {
            if (TextWithFields.IsTag(element, TextWithFields.TagObject))
            {
                isLeading = false;
                if (int.TryParse(TextWithFields.GetMetaData(element), CultureInfo.InvariantCulture, out var slot) && slot >= 0 && slot < text.Objects?.Length)
                    (entry.ObjectData, entry.ObjectPath) = (text.Objects[slot, player], text.Objects.patches[slot]);
            }
            else if (TextWithFields.IsMeta(element)) continue;
            else if (isLeading && char.IsWhiteSpace(element[0])) depth++;
            else
            {
                isLeading = false;
                entry.ValueData += element;
            }
        }

        return isLeading ? null : (entry, depth);
    }
}
