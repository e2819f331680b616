using System.Reflection;

namespace Pexil.Core;

/// <summary>One value of the tuning panel.</summary>
public sealed class ParameterBlock : Component
{
    public TextRenderer Text = null!;
    public TextField InputField = null!;

    public event Action<float, string>? OnChangedValue;

    /// <summary>Wired to the field. A number that is only half typed changes nothing yet.</summary>
    public void ChangeValue(string text)
    {
        if (float.TryParse(text, Device.Culture, out var value)) OnChangedValue?.Invoke(value, Text.Text);
    }
}

/// <summary>Shows a mover's numbers, found by name on it or on the records that it holds, and writes every change back at once.</summary>
public sealed class ScrollerMoverSettingsConfigurator : Component
{
    public Component Mover = null!;
    public Dictionary<string, ParameterBlock> ParameterBlocks = [];

    protected override void Wake()
    {
        foreach (var (name, block) in ParameterBlocks)
        {
            block.OnChangedValue += Write;
            block.Text.Text = name;
            block.InputField.Text = Read(name).ToString(Device.Culture);
        }
    }

    private float Read(string name)
    {
        foreach (var field in FieldsOf(Mover))
        {
            if (field.Name == name) return (float)field.GetValue(Mover)!;
            var inner = field.GetValue(Mover)!;
            if (FieldsOf(inner).FirstOrDefault(f => f.Name == name)?.GetValue(inner) is float and not 0 and var value) return value;
        }

        return 0;
    }

    private void Write(float value, string name)
    {
        foreach (var field in FieldsOf(Mover))
        {
            if (field.Name == name) field.SetValue(Mover, value);
            var inner = field.GetValue(Mover)!;
            foreach (var match in FieldsOf(inner))
                if (match.Name == name) match.SetValue(inner, value);
        }
    }

    private static FieldInfo[] FieldsOf(object o) => o.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);
}
