namespace Pexil.Scenarios;

/// <summary>Sends a message with texts to all who listen; "!!" adds the line's object.</summary>
internal sealed class StageDispatch : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (args is not [var name, .. var texts] || !Messages.HasListener(name)) return;
        if (commandName == "!!") Send(name, texts, MainObject<EngineObject>());
        else Send(name, texts);
    }

    private static void Send(string name, string[] t)
    {
        switch (t.Length)
        {
            case 0: Messages.Send(name); break;
            case 1: Messages.Send(name, t[0]); break;
            case 2: Messages.Send(name, t[0], t[1]); break;
            case 3: Messages.Send(name, t[0], t[1], t[2]); break;
            case 4: Messages.Send(name, t[0], t[1], t[2], t[3]); break;
            default: Messages.Send(name, t[0], t[1], t[2], t[3], t[4]); break;
        }
    }

    private static void Send(string name, string[] t, EngineObject? o)
    {
        switch (t.Length)
        {
            case 0: Messages.Send(name, o); break;
            case 1: Messages.Send(name, t[0], o); break;
            case 2: Messages.Send(name, t[0], t[1], o); break;
            case 3: Messages.Send(name, t[0], t[1], t[2], o); break;
            default: Messages.Send(name, t[0], t[1], t[2], t[3], o); break;
        }
    }
}

/// <summary>Calls a handler by name on the line's objects.</summary>
internal sealed class StageSend : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (ArgAt(args, 0) is not { Length: > 0 } method) return;
        foreach (var o in GatherObjects<SceneObject>()) o.Send(method, ArgAt(args, 1));
    }
}

internal sealed class StageSetMouseBtn : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        MouseEmulator.Instance?.SetButton(IntArgAt(args, 0, 0), IntArgAt(args, 1, 0) != 0);
    }
}
