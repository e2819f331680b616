namespace Pexil.Core;

/// <summary>The pointing hand that shows how something is done.</summary>
public sealed class HelpHand : NarvoSceneComponent
{
    /// <summary>What the hand carries.</summary>
    public SceneObject? ObjectForHelp { get; private set; }

    public PictureRenderer? HandSprite => Owner.GetBelow<PictureRenderer>();
    public ParticleSystem? HandParticles => Owner.GetBelow<ParticleSystem>();
    public ClipPlayer? HandAnimation => Owner.GetBelow<ClipPlayer>();

    /// <summary>
    /// Takes a copy of an object along. Its scripts would go on running, so they are removed, save those in <paramref name="behavioursToIgnore"/>.
    /// </summary>
    public void SetObject(SceneObject objectForHelp, Vector3 helpObjectPosition, IReadOnlyCollection<Type>? behavioursToIgnore)
    {
        foreach (var component in objectForHelp.GetAllBelow<Component>().ToArray())
            if (IsScript(component) && behavioursToIgnore?.Contains(component.GetType()) != true) component.Destroy();
        ObjectForHelp = objectForHelp;
        objectForHelp.Transform.SetParent(Transform);
        objectForHelp.Transform.LocalPosition = helpObjectPosition;
        objectForHelp.Transform.Rotation = Quaternion.Identity;
    }

    // The engine's own components are no scripts, except state machines: the copy keeps its looks and its animations.
    private static bool IsScript(Component component) => component is StateMachine || component.GetType().Assembly != typeof(Component).Assembly;

    /// <summary>Plays a clip and waits for as long as the default one takes.</summary>
    public async Task PlayAnimation(string name)
    {
        var animation = HandAnimation ?? throw new InvalidOperationException($"{this} has no clips");
        animation.Play(name);
        await Wait.Seconds(animation.DefaultClip!.Length);
    }

    public void PlayParticle() => HandParticles?.Play();

    public void CleanUp() => ObjectForHelp.Live()?.Destroy();

    public Tween Fade(float duration)
    {
        var sprite = HandSprite!;
        return Tween.Number(sprite, () => sprite.Color.A, a => sprite.Color = sprite.Color.WithAlpha(a), 0, duration).With(Ease.Linear);
    }
}
