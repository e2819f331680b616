using System.Globalization;

namespace Pexil.Presentation;

/// <summary>A line of a panel in which a value is seen and changed. Kinds that do not fit into a line are left out.</summary>
internal static class ValueField
{
    public static void Show(string name, Type type, Func<object?> get, Action<object?> set)
    {
        if (type == typeof(bool))
        {
            var isOn = (bool)get()!;
            if (Gui.Toggle(isOn, name) != isOn) set(!isOn);
        }
        else if (Print(type, get()) is { } text)
        {
            Gui.Row(() =>
            {
                Gui.Label(name);
                var entered = Gui.TextField(text, 170);
                if (entered != text) set(Parse(type, entered, get()));
            });
        }
    }

    private static string? Print(Type type, object? value) => value switch
    {
        string text => text,
        float number => BasicParser.PrintFloat(number),
        int number => BasicParser.PrintInt(number),
        Vector3 v => string.Create(CultureInfo.InvariantCulture, $"{v.X},{v.Y},{v.Z}"),
        Vector4 v => BasicParser.PrintVector(v),
        Color c => BasicParser.PrintVector(c.Channels()),
        SceneObject o => o.Path,
        SceneObject?[] all => string.Join(",", all.Select(o => o?.Path)),
        null when type == typeof(string) || type == typeof(SceneObject) => "",
        _ => null,
    };

    private static object? Parse(Type type, string text, object? current) => current switch
    {
        float number => BasicParser.ParseFloat(text, number),
        int number => BasicParser.ParseInt(text, number),
        Vector3 v => BasicParser.ParseVector(text, new(v, 0)).AsVector3(),
        Vector4 v => BasicParser.ParseVector(text, v),
        Color c => BasicParser.ParseVector(text, c.Channels()).ToColor(),
        SceneObject?[] => Array.ConvertAll(text.Split(','), Search.Named),
        _ when type == typeof(SceneObject) => Search.Named(text),
        _ => text,
    };
}
