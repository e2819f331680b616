namespace Pexil.Game;

public sealed class ScrollerPexilAnimatorData : DataAsset
{
    // A random delay is chosen between the two; either may be the larger one.
    public float MaxDelayBetweenAnimations = 1, MinDelayBetweenAnimations = 4;
    public int CountPexilOnScreen = 3;
}

/// <summary>Now and then one of the boxes in sight jumps.</summary>
public sealed class ScrollerPexilAnimator(ConveyorScroller conveyorScroller, ScrollerPexilAnimatorData data, ConveyorScrollerModules modules)
{
    private static readonly BoxAnimation[] Jumps = [BoxAnimation.Jump, BoxAnimation.JumpSecond];

    public void Setup() => PlayAnimations(modules.WhileAlive).Forget();

    public void PlayRandomAnimation()
    {
        var boxes = conveyorScroller.GetClosetsToAnchorPexil(data.CountPexilOnScreen);
        if (boxes.Count > 0) boxes.RandomItem().BoxAnimator.PlayAnimation(Jumps.RandomItem());
    }

    public float GetRandomDelay() => Chance.Between(data.MinDelayBetweenAnimations, data.MaxDelayBetweenAnimations);

    private async Task PlayAnimations(CancellationToken sceneLife)
    {
        while (true)
        {
            await Wait.Seconds(GetRandomDelay(), sceneLife);
            PlayRandomAnimation();
        }
    }
}
