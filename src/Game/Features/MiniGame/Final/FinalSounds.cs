namespace Pexil.Game;

/// <summary>Starts the animal's dance. Each of its states is heard, and then a sound at every beginning of the last, which repeats.</summary>
public sealed class MetaLetterFinalAnimator : NarvoSceneComponent
{
    private const string AppearKey = "Appear";

    public Animator Animator = null!;

    /// <summary>The sound of each of the dance's states, by the state's name. After a state without one nothing more is heard.</summary>
    public SerializableDictionaryBase<string, AudioClip> AnimationSounds = [];

    public string LoopAnimation = "";
    public float LoopAnimationLenght;

    /// <summary>One of them is heard at each beginning of the loop: two at least, and none longer than it.</summary>
    public List<AudioClip> LoopSounds = [];

    private AudioService audioService = null!;
    private string lastAnimationState = "";
    private AudioClip? lastLoopSound;

    /// <summary>Another of <see cref="LoopSounds"/> at each read, never the same twice in a row.</summary>
    public AudioClip RandomLoopSound => lastLoopSound = LoopSounds.RandomOther(lastLoopSound);

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public Task PLay()
    {
        Appear();
        return PlaySounds();
    }

    public void Appear() => Animator.Trigger(AppearKey);

    public string CurrentAnimationState()
    {
        var state = Animator.Current().Name;
        return state == LoopAnimation || AnimationSounds.ContainsKey(state) ? state : "";
    }

    public async Task PlaySounds()
    {
        while (Owner.IsActive)
        {
            var state = CurrentAnimationState();
            if (state == lastAnimationState)
            {
                await Wait.NextFrame(WhileAlive);
                continue;
            }

            lastAnimationState = state;
            if (state == LoopAnimation)
            {
                PlayLoopAnimation().Forget();
                return;
            }

            if (!AnimationSounds.TryGetValue(state, out var sound)) return;
            await audioService.PlaySound(sound, WhileAlive, audioType: AudioType.VoiceBack);
        }
    }

    public async Task PlayLoopAnimation()
    {
        while (Owner.IsActive && LoopSounds.Exists(s => s != lastLoopSound))
        {
            var sound = RandomLoopSound;
            await audioService.PlaySound(sound, WhileAlive, audioType: AudioType.VoiceBack);
            if (sound.Length > LoopAnimationLenght) return;
            await Wait.Seconds(LoopAnimationLenght - sound.Length, WhileAlive);
        }
    }
}

public sealed class MetaFinalFireworksAudioPLayer : NarvoSceneComponent
{
    public AudioClip StartFireworks = null!, IdleFireworks = null!, IdleDopFireworks = null!;

    private AudioService audioService = null!;

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public async Task Play()
    {
        await audioService.PlaySound(StartFireworks, WhileAlive);
        while (Owner.IsActive)
        {
            await audioService.PlaySound(IdleFireworks, WhileAlive, audioType: AudioType.VoiceBack);
            await audioService.PlaySound(IdleDopFireworks, WhileAlive, audioType: AudioType.VoiceBack);
        }
    }
}

/// <summary>The closed box rumbles for as long as it shakes.</summary>
public sealed class BoxAudioPlayer : NarvoSceneComponent
{
    private const string AnimatorStartState = "Box_Start";

    public Animator Animator = null!;
    public AudioClip ShakingBox = null!;

    private AudioService audioService = null!;

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public async Task Play()
    {
        while (Owner.IsActive)
        {
            await Wait.Until(() => Animator.Current().Name == AnimatorStartState, WhileAlive);
            await audioService.PlaySound(ShakingBox, WhileAlive, audioType: AudioType.VoiceBack);
        }
    }
}

/// <summary>The feast has music of its own.</summary>
public sealed class FinalMusicAudioPlayer : NarvoSceneComponent
{
    public List<AudioClip> Musics = [];

    private AudioService audioService = null!;
    private BackgroundMusicService backgroundMusicService = null!;
    private AudioSettingsService settings = null!;
    private AppStateMachine appStateMachine = null!;
    private AudioSource? audioSource;

    [Inject]
    public void Construct(AudioService audioService, BackgroundMusicService backgroundMusicService, AudioSettingsService settings, AppStateMachine appStateMachine) =>
        (this.audioService, this.backgroundMusicService, this.settings, this.appStateMachine) = (audioService, backgroundMusicService, settings, appStateMachine);

    public Task PLay()
    {
        backgroundMusicService.Stop();
        audioSource = audioService.PlayMusic(Musics.RandomItem(), repeatable: true);
        audioSource.Volume = settings.MusicVolume;
        // The next scene's music begins while this one still fades out.
        appStateMachine.OnStateChanged += End;
        return Task.CompletedTask;
    }

    protected override void Destroyed()
    {
        appStateMachine.OnStateChanged -= End;
        End(this, EventArgs.Empty);
        backgroundMusicService.Play();
    }

    private void End(object? sender, EventArgs args)
    {
        if (audioSource is not null) audioService.Stop(audioSource);
    }
}
