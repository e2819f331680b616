using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Finishes after so many seconds, in the next step at the earliest.</summary>
public sealed class WaitAction : MachineAction
{
    public In<float> Seconds = new();
    public MachineEvent Then;
    private float left;

    public override void OnEnter() => left = Seconds.Value;

    public override void OnUpdate()
    {
        left -= Clock.Delta;
        if (left > 1e-5f) return;
        Finish();
        Raise(Then);
    }
}

/// <summary>Sends an event to the machines of an object, or to all.</summary>
public sealed class SendAction : MachineAction
{
    public In<string> Event = new();
    public In<SceneObject> To = new();

    public override void OnEnter()
    {
        Finish();
        if (To.IsSet) Machines.Send(To.Value, Event.Value!);
        else Machines.SendAll(Event.Value!);
    }
}

/// <summary>Writes variables, one after the other.</summary>
public sealed class SetAction : MachineAction, IFreeParameters
{
    private readonly List<(Variable To, Expression From)> values = [];

    void IFreeParameters.Fill(JObject json, Func<JToken, bool, Expression> read, Func<string, Variable> variable)
    {
        foreach (var (name, value) in json) values.Add((variable(name), read(value!, false)));
    }

    public override void OnEnter()
    {
        foreach (var (to, from) in values) to.Value = from.Get();
        Finish();
    }
}

/// <summary>Sends an event if a condition holds; repeating, it looks again in each step and never finishes.</summary>
public sealed class TestAction : MachineAction
{
    public In<bool> If = new();
    public MachineEvent Send;
    public bool Repeat;

    public override void OnEnter()
    {
        if (Repeat) return;
        Finish();
        Check();
    }

    public override void OnUpdate() => Check();

    private void Check()
    {
        if (If.Value) Raise(Send);
    }
}
