namespace Pexil.Game;

/// <summary>The help hand takes a copy of something along and learns where it goes.</summary>
[OtherName("hand", nameof(Target))]
public sealed class Hand_GetPers : GameAction
{
    private const int Letter = 0, Part = 1;

    public In<SceneObject> ParentPicaboo = new(), ParentSiluette = new();

    /// <summary>0 a letter, 1 a part of the picture, 2 the character.</summary>
    public In<int> TypeLetterDetalPers012 = new();

    public Out<Vector3> StorePosFrom = new(), StorePosTo = new();
    public Out<SceneObject> StoreShadow = new(), OriginalObject = new();
    public Out<string> NeededName = new();
    public MachineEvent FinishEvent, RestartEvent;

    public override void OnEnter()
    {
        Finish();
        Raise(Object is { } hand && ParentPicaboo.Value is { } original && Take(hand, original) ? FinishEvent : RestartEvent);
    }

    private bool Take(SceneObject hand, SceneObject original)
    {
        NeededName.Value = (original.Transform.Parent?.Owner ?? original).Name;
        return TypeLetterDetalPers012.Value switch
        {
            Letter => TakeLetter(hand, original),
            Part => TakePart(hand, original),
            _ => TakeCharacter(hand, original),
        };
    }

    // Fails if no shadow waits for the letter: the hand would have nowhere to carry it.
    private bool TakeLetter(SceneObject hand, SceneObject letter)
    {
        var shadow = RoundNames.ShadowsOf(letter.Transform.Parent?.Owner, ParentSiluette.Value).FirstOrDefault();
        if (shadow is null) return false;
        OriginalObject.Value = letter;
        Carry(hand, letter);
        StorePosFrom.Value = letter.Transform.Position;
        StorePosTo.Value = shadow.Transform.Position;
        return true;
    }

    private bool TakePart(SceneObject hand, SceneObject parts)
    {
        var candidates = parts.Transform.Children.Where(c => !c.IsDestroyed).ToList();
        if (candidates.Count == 0 || ParentSiluette.Value is not { } picture) return false;
        var part = Chance.OneOf(candidates);
        if (picture.FindChild(part.Name)?.Get<Renderer>() is not { } place || part.Get<Renderer>() is not { } shown) return false;
        var copy = Carry(hand, part);
        copy.Transform.Rotation = part.Transform.Rotation;
        var center = shown.Bounds.Center;
        copy.Transform.Position += part.Transform.Position - center;
        StorePosFrom.Value = center;
        StorePosTo.Value = place.Bounds.Center;
        StoreShadow.Value = picture.FindChild(part.Name + RoundNames.Copy);
        return true;
    }

    private bool TakeCharacter(SceneObject hand, SceneObject character)
    {
        if (Machines.On(character)?.Get<SceneObject>("storeShadow")?.Transform.Children.FirstOrDefault() is not { } shadow) return false;
        var copy = Carry(hand, character);
        var (scale, handScale) = (character.Transform.Parent?.LocalScale ?? Vector3.One, hand.Transform.LocalScale);
        copy.Transform.LocalScale = new(scale.X / handScale.X, scale.Y / handScale.Y, 0.03f);
        copy.Transform.Rotation = character.Transform.Rotation;
        if (copy.Transform.LocalScale.X < 0) copy.Transform.Degrees = copy.Transform.Degrees with { Z = -copy.Transform.Degrees.Z };
        StorePosFrom.Value = character.Transform.Position;
        StorePosTo.Value = shadow.Transform.Position;
        StoreShadow.Value = shadow;
        return true;
    }

    /// <summary>A copy under the hand that neither moves by itself nor can be touched.</summary>
    private static SceneObject Carry(SceneObject hand, SceneObject original)
    {
        var copy = original.Copy();
        copy.Transform.LocalScale = original.Transform.WorldScale;
        copy.Transform.SetParent(hand.Transform);
        copy.Transform.LocalPosition = new(0, 0, 100);
        // A remote control's Enter sends home what the hand shows.
        RemoteControl.Suggest(original);
        foreach (var machine in copy.GetAllBelow<StateMachine>()) machine.IsEnabled = false;
        foreach (var collider in copy.GetAllBelow<Collider>()) collider.IsEnabled = false;
        return copy;
    }
}
