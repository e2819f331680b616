namespace Pexil.Engine;

/// <summary>A call that a scene file wires to an event: a handler on the components of some object.</summary>
public sealed class WiredCall
{
    public SceneObject Target = null!;

    /// <summary>The handler's name.</summary>
    public string Call = "";

    /// <summary>What a handler is called with if it takes a text.</summary>
    public string? Text;

    internal bool IsAnswered => Target.Components.Any(c => TypeTable.Of(c.GetType()).Answers(Call));

    /// <summary>With the text that the event brings, unless the file gives one.</summary>
    public void Run(string? text = null)
    {
        if (Target.IsLive()) Target.Send(Call, Text ?? text);
    }
}
