namespace Pexil.Presentation;

/// <summary>What stands in a field while somebody writes there.</summary>
public sealed class TextEditor
{
    public string Text = "";
}

// Fields for text.
public static partial class Gui
{
    private static readonly Dictionary<int, TextEditor> Editors = [];
    private static readonly Dictionary<string, int> Names = [];
    private static int keyboardControl;

    /// <summary>The field that gets what is typed; 0 for none.</summary>
    public static int KeyboardControl
    {
        get => keyboardControl;
        set
        {
            if (keyboardControl != value) Typing.IsWanted = value != 0;
            keyboardControl = value;
        }
    }

    /// <summary>Gives the text as it is now. While somebody writes, it is the field's and not the caller's.</summary>
    public static string TextField(Rect area, string text, string? name = null)
    {
        var id = ++controls;
        if (name is not null) Names[name] = id;
        if (Current.Type == GuiEventType.MouseDown && IsOver(area))
        {
            KeyboardControl = id;
            Editors[id] = new() { Text = text };
            Current.Use();
        }

        var isWriting = KeyboardControl == id;
        if (isWriting)
        {
            var editor = EditorOf(id) ?? (Editors[id] = new() { Text = text });
            if (Current.Type == GuiEventType.Typed)
            {
                editor.Text = Typing.Write(editor.Text, Current.Text);
                Current.Use();
            }

            text = editor.Text;
        }

        Draw(area, isWriting ? text + "|" : text, Skin.TextField, false, IsOver(area), false, isWriting);
        return text;
    }

    /// <summary>Gives the keyboard to a named field.</summary>
    public static void FocusControl(string name) => KeyboardControl = Names.GetValueOrDefault(name);

    public static TextEditor? EditorOf(int control) => Editors.GetValueOrDefault(control);
}
