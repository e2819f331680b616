namespace Pexil.Game;

/// <summary>Lets the letter grow in the middle, and moves it aside for the presents.</summary>
public sealed class LetterAnimator : NarvoSceneComponent
{
    /// <summary>Where the letter grows, and where it stands aside; their scales are the letter's too.</summary>
    public Transform FirstStageAnchor = null!, SecondStageAnchor = null!;

    /// <summary>Carries the letter.</summary>
    public Transform LetterParent = null!;

    /// <summary>The animal behind the hill, which goes when the letter comes.</summary>
    public HillGuest Guest = null!;

    public float AppearDuration = 1, MoveDuration = 1;
    public AudioClip AppearSound = null!;

    private AudioService audioService = null!;

    /// <summary>The letter stands in the middle in full size.</summary>
    public bool IsLetterFitForFirstStage { get; private set; }

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public async Task AppearLetter(StoryLetter letter, CancellationToken cancellationToken)
    {
        cancellationToken.ThrowIfCancellationRequested();
        FitLetter(letter);
        (LetterParent.Position, LetterParent.LocalScale) = (FirstStageAnchor.Position, Vector3.Zero);
        // The guest is the letter's own animal, which is not to be seen twice.
        await Wait.Seconds(HillGuest.HideDuration, cancellationToken);
        audioService.PlaySound(AppearSound);
        // A skip ends the wait; the letter goes on growing on its way aside.
        await Tween.Scale(LetterParent, FirstStageAnchor.LocalScale, AppearDuration).With(Ease.OutBack).WhenOver(cancellationToken);
        IsLetterFitForFirstStage = true;
    }

    public Task MoveToSecondStagePosition()
    {
        Tween.Scale(LetterParent, SecondStageAnchor.LocalScale, AppearDuration);
        return Tween.Move(LetterParent, SecondStageAnchor.Position, MoveDuration).WaitWhileActiveTask();
    }

    public void FitLetterToStartPosition(StoryLetter letter)
    {
        FitLetter(letter);
        // The letter's own animal stands there at once, and the guest has no time to duck.
        Guest.Owner.IsOn = false;
        (LetterParent.Position, LetterParent.LocalScale) = (FirstStageAnchor.Position, FirstStageAnchor.LocalScale);
        IsLetterFitForFirstStage = true;
    }

    public void FitLetter(StoryLetter letter)
    {
        Guest.Duck();
        letter.Transform.Position = LetterParent.Position;
        letter.Transform.SetParent(LetterParent);
        letter.Transform.LocalScale = Vector3.One;
    }
}
