namespace Pexil.Game;

public sealed class PresentsPexilAnimatorData : DataAsset
{
    /// <summary>One for each place of the longest row.</summary>
    public List<AudioClip> AppearClips = [];

    public float DelayBetweenAppear = 0.3f, DelayBeforePlaySound = 0.1f;

    /// <summary>From one stir to the next, with a single present. The more there are, the sooner another follows.</summary>
    public float DelayBetweenAnimations = 2.4f;
}

/// <summary>Brings the presents one after the other; then now and then one of them stirs, for as long as the scene lasts.</summary>
public sealed class PresentsPexilAnimator(PresentsPexilAnimatorData data, AudioService audioService)
{
    private static readonly List<PresentBoxAnimation> Hints =
        [PresentBoxAnimation.Move, PresentBoxAnimation.CapMove, PresentBoxAnimation.MoveLeft, PresentBoxAnimation.MoveRight];

    private PresentBoxAnimator? lastBox;

    /// <summary>Ends when all have come.</summary>
    public async Task PlayAnimations(List<PresentBoxAnimator> animators)
    {
        for (var i = 0; i < animators.Count; i++)
        {
            await Wait.Seconds(data.DelayBeforePlaySound, animators[i].WhileAlive);
            audioService.PlaySound(data.AppearClips[i]);
            animators[i].ChangeAnimation(PresentBoxAnimation.Appear);
            animators[i].Owner.Need<Collider>().IsEnabled = true;
            await Wait.Seconds(data.DelayBetweenAppear, animators[i].WhileAlive);
        }

        if (animators.Count > 0) PlayHints(animators).Forget();
    }

    private async Task PlayHints(List<PresentBoxAnimator> animators)
    {
        while (true)
        {
            await Wait.Seconds(data.DelayBetweenAnimations / MathF.Sqrt(animators.Count), animators[0].WhileAlive);
            lastBox = animators.RandomOther(lastBox);
            lastBox.ChangeAnimation(Hints.RandomItem());
        }
    }
}
