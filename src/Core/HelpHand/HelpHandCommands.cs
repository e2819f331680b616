namespace Pexil.Core;

/// <summary>One step of a hint. Places are in the world, times in seconds.</summary>
public interface IHelpHandCommand
{
    Task Execute(HelpHand helpHand);
}

/// <summary>Points somewhere and taps.</summary>
public abstract class TapCommand(Vector3 position) : IHelpHandCommand
{
    protected const string ClickAnimationName = "ShowHandHelper";

    public Vector3 Position => position;

    public async Task Execute(HelpHand helpHand)
    {
        helpHand.Transform.Position = position;
        helpHand.PlayParticle();
        await helpHand.PlayAnimation(ClickAnimationName);
        if (helpHand.IsLive()) await AfterTap(helpHand);
    }

    protected abstract Task AfterTap(HelpHand helpHand);

    protected static async Task Bounce(HelpHand helpHand)
    {
        const float scaleDuration = 0.3f;
        await Tween.Scale(helpHand.Transform, new(0.95f), scaleDuration).With(Ease.InOutQuad).WaitWhileActiveTask();
        await Tween.Scale(helpHand.Transform, Vector3.One, scaleDuration).With(Ease.InOutQuad).WaitWhileActiveTask();
    }
}

public sealed class ClickCommand(Vector3 position, float lifeTime) : TapCommand(position)
{
    protected override Task AfterTap(HelpHand helpHand) => Wait.Seconds(lifeTime);
}

public sealed class ClickWithBounceCommand(Vector3 position) : TapCommand(position)
{
    protected override Task AfterTap(HelpHand helpHand) => Bounce(helpHand);
}

/// <summary>The hand stays invisible afterwards.</summary>
public sealed class ClickWithFadeCommand(Vector3 position) : TapCommand(position)
{
    private const float FadeDuration = 0.7f;

    protected override async Task AfterTap(HelpHand helpHand)
    {
        await Bounce(helpHand);
        if (helpHand.IsLive()) await helpHand.Fade(FadeDuration).WaitWhileActiveTask();
    }
}

public class SwipeCommand(Vector3 startPosition, Vector3 finishPosition, float duration) : IHelpHandCommand
{
    public Vector3 StartPosition => startPosition;

    public virtual Task Execute(HelpHand helpHand)
    {
        helpHand.Transform.Position = startPosition;
        return Tween.Move(helpHand.Transform, finishPosition, duration).With(Ease.InOutQuad).WaitWhileActiveTask();
    }
}

/// <summary>Drags a copy of something along.</summary>
public sealed class SwipeWithObjectCommand(Vector3 startPosition, Vector3 finishPosition, Vector3 helpObjectPosition, float duration, SceneObject objectToCopy,
    IReadOnlyCollection<Type>? behavioursToIgnore = null) : SwipeCommand(startPosition, finishPosition, duration)
{
    public override Task Execute(HelpHand helpHand)
    {
        // The copy sleeps until its scripts are off: none of them may take part in the game a second time.
        var bed = new SceneObject("Asleep") { IsOn = false };
        var copy = objectToCopy.Copy(bed.Transform);
        copy.Transform.LocalScale = objectToCopy.Transform.WorldScale;
        helpHand.Transform.Position = StartPosition;
        helpHand.SetObject(copy, helpObjectPosition, behavioursToIgnore);
        bed.Destroy();
        return base.Execute(helpHand);
    }
}

public sealed class TimeoutCommand(float timeout) : IHelpHandCommand
{
    public Task Execute(HelpHand helpHand) => Wait.Seconds(timeout);
}
