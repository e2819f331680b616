namespace Pexil.Presentation;

/// <summary>What happens to objects while the pointer or a remote control's selection is on their button: they grow, appear, and play an animation with its sound.</summary>
public abstract class SelectReaction : Component
{
    private (Transform Object, Vector3 Scale)[] scaleValues = [];
    private Renderer?[] alphaRenderers = [];

    /// <summary>From 0, at rest, to 1, selected.</summary>
    private float animationFactor, animationDirection = -1;

    /// <summary>Seconds for each of the two ways.</summary>
    public float duration = 0.15f;

    public Curve? scaleCurve;

    /// <summary>By this part of its size the object grows.</summary>
    public float scaleAmount;

    /// <summary>Animations by name; an empty one is none.</summary>
    public string animEnter = "", animExit = "";

    public float soundVolume = 1;
    public Curve? alphaCurve;

    /// <summary>How opaque the object becomes; 0 leaves it alone.</summary>
    public float alphaAmount;

    public string alphaPropName = "_Color";

    /// <summary>The property is a colour, of which only the opacity changes.</summary>
    public bool alphaPropIsVector = true;

    /// <summary>Changes the material for all who share it.</summary>
    public bool alphaMatShared;

    private protected abstract IReadOnlyList<SceneObject> Scaled { get; }
    private protected abstract IReadOnlyList<SceneObject> Animated { get; }
    private protected abstract IReadOnlyList<SceneObject> Faded { get; }

    /// <summary>Puts the button's own object where none is set.</summary>
    private protected abstract void UseDefaults();

    public void OnMouseEnterMT() => Turn(1, animEnter);

    public void OnMouseExitMT() => Turn(-1, animExit);

    protected override void Enabled()
    {
        UseDefaults();
        if (scaleCurve is not { Keys.Count: > 0 }) scaleCurve = Curve.Linear(0, 0, 1, 1);
        if (alphaCurve is not { Keys.Count: > 0 }) alphaCurve = Curve.Linear(0, 0, 1, 1);
        scaleValues = [.. Scaled.Select(o => (o.Transform, o.Transform.LocalScale))];
        alphaRenderers = [.. Faded.Select(o => o.Get<Renderer>())];
        Apply();
    }

    // Enabled takes the scale that it finds for the one at rest: without this the objects would grow each time.
    protected override void Disabled()
    {
        if (scaleAmount == 0) return;
        foreach (var (o, rest) in scaleValues) o.LocalScale = rest;
    }

    protected override void Frame()
    {
        var step = duration < 1e-5f ? 1 : Clock.Delta / duration;
        var factor = Math.Clamp(animationFactor + step * animationDirection, 0, 1);
        if (factor == animationFactor) return;
        animationFactor = factor;
        Apply();
    }

    private void Turn(float direction, string animation)
    {
        animationDirection = direction;
        if (animation == "") return;
        foreach (var o in Animated) Anim.PlayWithSound(o, animation, duration, speedIsTime: true, WrapMode.Once, soundVolume, timeStart: null, alignSound: true);
    }

    private void Apply()
    {
        if (scaleAmount != 0)
        {
            var scale = 1 + scaleCurve!.At(animationFactor) * scaleAmount;
            foreach (var (o, rest) in scaleValues) o.LocalScale = rest * scale;
        }

        if (alphaAmount <= 0) return;
        foreach (var renderer in alphaRenderers)
            if (renderer.IsLive()) Fade(renderer, alphaCurve!.At(animationFactor) * alphaAmount);
    }

    private void Fade(Renderer renderer, float alpha)
    {
        var material = !alphaMatShared ? renderer.Material : renderer.SharedMaterials is [var shared, ..] ? shared.Live() : null;
        if (material?.HasProperty(alphaPropName) != true) renderer.IsEnabled = animationDirection > 0;
        else if (alphaPropIsVector) material.SetColor(alphaPropName, material.GetColor(alphaPropName) with { A = alpha });
        else material.SetFloat(alphaPropName, alpha);
    }
}

/// <summary>The reaction of one object for each effect; without one it is the button's own.</summary>
public sealed class ButtonSelectReaction : SelectReaction
{
    public SceneObject? scaleObj, animObj, alphaObj;

    private protected override IReadOnlyList<SceneObject> Scaled => [scaleObj!];
    private protected override IReadOnlyList<SceneObject> Animated => [animObj!];
    private protected override IReadOnlyList<SceneObject> Faded => [alphaObj!];

    private protected override void UseDefaults() =>
        (scaleObj, animObj, alphaObj) = (scaleObj.Live() ?? Owner, animObj.Live() ?? Owner, alphaObj.Live() ?? Owner);
}

/// <summary>Shows on several objects at once that a button is selected.</summary>
public sealed class ButtonSelectReaction2 : SelectReaction
{
    public List<SceneObject> scaleObjects = [], animObjects = [], alphaObjects = [];

    private protected override IReadOnlyList<SceneObject> Scaled => scaleObjects;
    private protected override IReadOnlyList<SceneObject> Animated => animObjects;
    private protected override IReadOnlyList<SceneObject> Faded => alphaObjects;

    private protected override void UseDefaults()
    {
        foreach (var list in (List<SceneObject>[])[scaleObjects, animObjects, alphaObjects])
            if (list.Count == 0) list.Add(Owner);
    }
}
