namespace Pexil.Core;

/// <summary>One step of a hint. Places are in the world, times in seconds.</summary>
public interface IHelpHandCommand
{
    Task Execute(HelpHand helpHand);
}

/// <summary>Points somewhere and taps.</summary>
public abstract record TapCommand(Vector3 Position) : IHelpHandCommand
{
    protected const string ClickAnimationName = "ShowHandHelper";

    public async Task Execute(HelpHand helpHand)
    {
        helpHand.Transform.Position = Position;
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

public sealed record ClickCommand(Vector3 Position, float LifeTime) : TapCommand(Position)
{
    protected override Task AfterTap(HelpHand helpHand) => Wait.Seconds(LifeTime);
}

public sealed record ClickWithBounceCommand(Vector3 Position) : TapCommand(Position)
{
    protected override Task AfterTap(HelpHand helpHand) => Bounce(helpHand);
}

/// <summary>The hand stays invisible afterwards.</summary>
public sealed record ClickWithFadeCommand(Vector3 Position) : TapCommand(Position)
{
    private const float FadeDuration = 0.7f;

    protected override async Task AfterTap(HelpHand helpHand)
    {
        await Bounce(helpHand);
        if (helpHand.IsLive()) await helpHand.Fade(FadeDuration).WaitWhileActiveTask();
    }
}

public record SwipeCommand(Vector3 StartPosition, Vector3 FinishPosition, float Duration) : IHelpHandCommand
{
    public virtual Task Execute(HelpHand helpHand)
    {
        helpHand.Transform.Position = StartPosition;
        return Tween.Move(helpHand.Transform, FinishPosition, Duration).With(Ease.InOutQuad).WaitWhileActiveTask();
    }
}

/// <summary>Drags a copy of something along.</summary>
public sealed record SwipeWithObjectCommand(Vector3 StartPosition, Vector3 FinishPosition, Vector3 HelpObjectPosition, float Duration, SceneObject ObjectToCopy,
    IReadOnlyCollection<Type>? BehavioursToIgnore = null) : SwipeCommand(StartPosition, FinishPosition, Duration)
{
    public override Task Execute(HelpHand helpHand)
    {
        // The copy sleeps until its scripts are off: none of them may take part in the game a second time.
        var bed = new SceneObject("Asleep") { IsOn = false };
        var copy = ObjectToCopy.Copy(bed.Transform);
        copy.Transform.LocalScale = ObjectToCopy.Transform.WorldScale;
        helpHand.Transform.Position = StartPosition;
        helpHand.SetObject(copy, HelpObjectPosition, BehavioursToIgnore);
        bed.Destroy();
        return base.Execute(helpHand);
    }
}

public sealed record TimeoutCommand(float Timeout) : IHelpHandCommand
{
    public Task Execute(HelpHand helpHand) => Wait.Seconds(Timeout);
}
