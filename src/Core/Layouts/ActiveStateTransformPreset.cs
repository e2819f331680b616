namespace Pexil.Core;

public sealed class TransformActiveStateRule
{
    public Transform? Transform;
    public bool Active;
}

public sealed class BoolRule
{
    public bool UseRule, Value;
}

public sealed class VectorRule
{
    public bool UseRule;
    public Vector3 Value;
}

public sealed class TransformRule
{
    public Transform? Transform;
    public BoolRule Active = new();
    public VectorRule Position = new(), Rotation = new(), Scale = new();
}

public sealed class TransformPresetRules
{
    public List<TransformActiveStateRule> Conditions = [];
    public List<TransformRule> Transformations = [];
}

/// <summary>Places objects depending on which others are switched on: the first set of rules whose conditions hold applies.</summary>
public sealed class ActiveStateTransformPreset : Component
{
    public List<TransformPresetRules> Rules = [];
    public int ChosenRuleIndex;

    public void Setup()
    {
        for (var i = 0; i < Rules.Count; i++)
        {
            if (!Holds(Rules[i])) continue;
            ChosenRuleIndex = i;
            foreach (var rule in Rules[i].Transformations) Apply(rule);
            return;
        }
    }

    private static bool Holds(TransformPresetRules rules)
    {
        foreach (var condition in rules.Conditions)
            if (condition.Transform.Live() is { } t && t.Owner.IsOn != condition.Active) return false;
        return true;
    }

    private static void Apply(TransformRule rule)
    {
        if (rule.Transform.Live() is not { } t) return;
        if (rule.Active.UseRule) t.Owner.IsOn = rule.Active.Value;
        if (rule.Position.UseRule) t.LocalPosition = rule.Position.Value;
        if (rule.Rotation.UseRule) t.LocalDegrees = rule.Rotation.Value;
        if (rule.Scale.UseRule) t.LocalScale = rule.Scale.Value;
    }
}

public sealed class ActiveStateTransformPresetsAggregator : Component
{
    private ActiveStateTransformPreset[]? presets;

    public bool AutoSetup;

    public IReadOnlyList<ActiveStateTransformPreset> Presets => presets ??= [.. Owner.GetAllBelow<ActiveStateTransformPreset>()];

    public void Setup()
    {
        for (var i = 0; i < Presets.Count; i++) Presets[i].Setup();
    }

    protected override void Frame()
    {
        if (AutoSetup) Setup();
    }
}
