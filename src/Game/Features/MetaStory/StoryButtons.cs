namespace Pexil.Game;

/// <summary>Goes on to the presents at once. It leaves when they come.</summary>
public sealed class SkipFirstStageButton : UIButton
{
    private MetaStoryLifecycle lifecycle = null!;

    public float HideDuration = 1;

    [Inject]
    public void Construct(MetaStoryLifecycle lifecycle) => this.lifecycle = lifecycle;

    protected override void Wake() => lifecycle.OnSecondStageStarted += Hide;

    protected override void Destroyed() => lifecycle.OnSecondStageStarted -= Hide;

    protected override Task OnClick()
    {
        lifecycle.SkipFirstStage().Forget();
        return Task.CompletedTask;
    }

    private void Hide(object? sender, EventArgs args) => Tween.Scale(Transform, new(float.Epsilon), HideDuration).Then(() => Owner.IsOn = false);
}

/// <summary>Back to the letters map.</summary>
public sealed class CloseMetaStoryButton : UIButton, IWayBack, IHasOwnKey
{
    private MetaStoryLifecycle lifecycle = null!;

    [Inject]
    public void Construct(MetaStoryLifecycle lifecycle) => this.lifecycle = lifecycle;

    protected override Task OnClick()
    {
        lifecycle.Exit();
        return Task.CompletedTask;
    }
}
