namespace Pexil.Game;

/// <summary>A present with a window: one sees who waits in it. A tap asks for its game.</summary>
public sealed class PresentBox : UIButton
{
    public PresentBoxAnimator Animator = null!;
    public Transform IconParent = null!;
    public Vector3 IconOffset = new(0, 166, -10);

    [NotStored] public CharacterType Character;

    public event EventHandler<CharacterType>? OnSelectedCharacter;

    public void SetIcon(SceneObject icon)
    {
        var scale = icon.Transform.LocalScale;
        icon.Transform.SetParent(IconParent);
        (icon.Transform.LocalPosition, icon.Transform.LocalScale) = (IconOffset, scale);
    }

    protected override Task OnClick()
    {
        OnSelectedCharacter?.Invoke(this, Character);
        return Task.CompletedTask;
    }
}

public enum PresentBoxAnimation { Appear = 0, CapMove = 1, MoveLeft = 2, Move = 3, MoveRight = 4 }

/// <summary>Plays a present's animations with their sounds.</summary>
public sealed class PresentBoxAnimator : NarvoSceneComponent
{
    private static readonly Dictionary<PresentBoxAnimation, string> Triggers = new()
    {
        [PresentBoxAnimation.Appear] = "Box_Appear",
        [PresentBoxAnimation.CapMove] = "Cap_Move",
        [PresentBoxAnimation.MoveLeft] = "Box_Move_Left",
        [PresentBoxAnimation.Move] = "Box_Move",
        [PresentBoxAnimation.MoveRight] = "Box_Move_Right",
    };

    /// <summary>Not every animation needs one.</summary>
    public SerializableDictionaryBase<PresentBoxAnimation, AudioClip> AudioClips = [];

    private AudioService audioService = null!;
    private Animator? animator;

    private Animator Animator => animator ??= Owner.GetBelow<Animator>() ?? throw new InvalidOperationException($"{this} has no animator");

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public void ChangeAnimation(PresentBoxAnimation animation)
    {
        Animator.Trigger(Triggers[animation]);
        if (AudioClips.TryGetValue(animation, out var clip)) audioService.PlaySound(clip);
    }
}
