namespace Pexil.Game;

/// <summary>On to the letters map.</summary>
public sealed class SkipIntroButton : UIButton, IWayBack, IHasOwnKey
{
    private MetaIntroLifeCycle lifeCycle = null!;

    [Inject]
    public void Construct(MetaIntroLifeCycle lifeCycle) => this.lifeCycle = lifeCycle;

    protected override Task OnClick()
    {
        lifeCycle.Skip();
        return Task.CompletedTask;
    }
}
