namespace Pexil.Presentation;

/// <summary>Passes calls of the clips beside it on to whoever listens, wherever they stand.</summary>
public sealed class VmAnimEventDecorator : Component
{
    /// <summary>With the texture's number and the object that is meant.</summary>
    public const string ReplaceTextureMessage = "AE_ReplaceTexture";

    /// <summary>With the clip's call: its text is an object's name, its fraction the opacity, its whole number the frames.</summary>
    public const string TransparentEffectMessage = "AE_TransparentEffect";

    private static readonly ILog Log = LogFactory.CreateFor<VmAnimEventDecorator>();

    public bool isTrace;

    private ClipPlayer? animation;

    protected override void Wake() => animation = Owner.Get<ClipPlayer>();

    public void ReplaceTexture(ClipEvent animationEvent)
    {
        if (animation.IsLive() && animationEvent.Text is { } name && animation.Transform.FindRecursive(name) is { } target)
            Messages.Send(ReplaceTextureMessage, animationEvent.Whole, target.Owner);
    }

    public void TransparentEffect(ClipEvent animationEvent)
    {
        if (isTrace)
            Log.Debug("AE_TransparentEffect: object: {0}, alpha: {1}, frame count: {2}", animationEvent.Text, animationEvent.Fraction, animationEvent.Whole);
        Messages.Send(TransparentEffectMessage, animationEvent);
    }
}
