namespace Pexil.Game;

/// <summary>Makes the shadows of a letter, or the place of a picture part, blink green.</summary>
public sealed class PEX_AddShadowBlink : MachineAction
{
    public In<SceneObject> ParentShadow = new(), ParentObj = new();
    public In<bool> IsLetter = new(true);

    public override void OnEnter()
    {
        Finish();
        if (ParentShadow.Value is not { } parent) return;
        if (!IsLetter.Value) parent.GetOrAdd<HighlightingDetail>();
        else foreach (var shadow in RoundNames.ShadowsOf(ParentObj.Value, parent).ToArray()) shadow.GetOrAdd<Shadow_Blink>();
    }
}

public sealed class PEX_RemoveShadowBlink : MachineAction
{
    public In<SceneObject> ParentShadow = new();
    public In<bool> IsLetter = new();

    public override void OnEnter()
    {
        Finish();
        if (ParentShadow.Value is not { } parent) return;
        Component[] blinking = IsLetter.Value ? [.. parent.GetAllBelow<Shadow_Blink>(inactive: false)] : [.. parent.GetAllBelow<HighlightingDetail>(inactive: false)];
        foreach (var component in blinking) component.Destroy();
    }
}

/// <summary>Finds the shadow that a letter was let go over. <see cref="Not"/> is always sent; after a hit the next state ignores it.</summary>
public sealed class PickShadowEventScript : GameAction
{
    public In<SceneObject> ParentShadow = new(), ParentObj = new();
    public Out<SceneObject> Store = new();
    public In<float> Distance = new();
    public MachineEvent CorrectShadowFounded, Not;

    public override void OnEnter()
    {
        Finish();
        if (Object is { } letter)
        {
            foreach (var shadow in RoundNames.ShadowsOf(ParentObj.Value, ParentShadow.Value).ToArray())
            {
                if (RoundNames.FlatDistance(shadow.Transform, letter.Transform) >= Distance.Value) continue;
                Store.Value = shadow;
                Raise(CorrectShadowFounded);
            }
        }

        Raise(Not);
    }
}
