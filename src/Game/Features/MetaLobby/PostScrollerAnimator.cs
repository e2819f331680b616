namespace Pexil.Game;

public enum PostAnimation { Open = 0, Scrolling = 1, LookInside = 2, LookLeftClosed = 3, LookLeft = 4 }

/// <summary>The octopus that holds the cards: it opens the curtain for a new child, and looks at the card that is tapped.</summary>
public sealed class PostScrollerAnimator : ScrollerModule
{
    private static readonly Dictionary<PostAnimation, string> animationNames = new()
    {
        [PostAnimation.Open] = "Opening",
        [PostAnimation.Scrolling] = "Scroll",
        [PostAnimation.LookInside] = "Look_Down_Open",
        [PostAnimation.LookLeftClosed] = "Look_Left_Closed",
        [PostAnimation.LookLeft] = "Look_Left_Open",
    };

    /// <summary>Switched off in the scene until its controller has been chosen.</summary>
    public Animator Animator = null!;

    public AnimatorController IdleOpenController = null!, IdleClosedController = null!;
    public LetterCardContainer LetterCardContainer = null!;
    public AudioClip OpenSound = null!;

    [Inject]
    public void Construct(MetaStatusInfoService metaStatusInfoService, AudioService audioService)
    {
        if (metaStatusInfoService.DefineCurrentStatus() == MetaStatus.FirstSession)
        {
            Animator.Controller = IdleClosedController;
            ChangeAnimation(PostAnimation.Open);
            audioService.PlaySound(OpenSound);
        }
        else Animator.Controller = IdleOpenController;

        Animator.IsEnabled = true;
    }

    public void ChangeAnimation(PostAnimation animation) => Animator.Trigger(animationNames[animation]);

    protected override void Prepare()
    {
        foreach (var card in LetterCardContainer.LetterCards) card.OnSelectCharacter += LetterCardOnClick;
    }

    protected override void Destroyed()
    {
        foreach (var card in LetterCardContainer.LetterCards) card.OnSelectCharacter -= LetterCardOnClick;
    }

    private void LetterCardOnClick(object? sender, LetterCharacter letter) => ChangeAnimation(PostAnimation.LookInside);
}
