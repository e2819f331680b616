namespace Pexil.Game;

public sealed class BackgroundMusicData : DataAsset
{
    private Tune? backgroundTune, backgroundTuneMiniGame;

    public AudioClip DefaultMusic = null!, MiniGameMusic = null!;

    public Tune BackgroundTune => backgroundTune ??= new(DefaultMusic, AudioType.Background, true, 1);
    public Tune BackgroundTuneMiniGame => backgroundTuneMiniGame ??= new(MiniGameMusic, AudioType.Background, true, 1);
}

/// <summary>Plays one tune behind everything.</summary>
public sealed class BackgroundMusicService(BackgroundMusicData data, AudioService audioService, AudioSettingsService settings) : IInitializable
{
    private AudioSource? currentBackGroundMusicSource;

    public bool IsPlay => currentBackGroundMusicSource.IsLive();

    public void Initialize() => Setup();

    public void Setup()
    {
        // Another volume must not bring back music that is switched off.
        settings.OnChangeMusicVolume += (sender, _) => UpdateMusicVolume(sender, settings.MusicVolume);
        settings.OnChangeMusicEnable += (sender, _) => UpdateMusicVolume(sender, settings.MusicVolume);
    }

    /// <summary>Starts the music; what plays already goes on.</summary>
    public void Play()
    {
        if (!IsPlay) Start(data.BackgroundTune);
    }

    /// <summary>Always from the beginning.</summary>
    public void ChangeToMiniGameMusic()
    {
        Stop();
        Start(data.BackgroundTuneMiniGame);
    }

    public void ChangeToDefaultMusic()
    {
        Stop();
        Play();
    }

    public void Stop()
    {
        if (currentBackGroundMusicSource.IsLive()) audioService.Stop(currentBackGroundMusicSource);
        currentBackGroundMusicSource = null;
    }

    /// <summary>The volume is stored too.</summary>
    public void Mute(float muteVolume = 0.3f) => settings.MusicVolume = muteVolume;

    public void UnMute() => Mute(1);

    public void UpdateMusicVolume(object? sender, float volume)
    {
        if (currentBackGroundMusicSource.IsLive()) currentBackGroundMusicSource.Volume = volume;
    }

    private void Start(Tune tune)
    {
        currentBackGroundMusicSource = audioService.Play(tune);
        currentBackGroundMusicSource.Volume = settings.MusicVolume;
    }
}

/// <summary>Gives each state its music.</summary>
public sealed class BackgroundMusicBootstrap(BackgroundMusicService backgroundMusicService, AppStateMachine appStateMachine) : IInitializable
{
    public void Initialize() => appStateMachine.OnStateChanged += (_, args) =>
    {
        if (IsRound(args.CurrentState)) backgroundMusicService.ChangeToMiniGameMusic();
        else if (args.CurrentState is AppState.Logo or AppState.Meeting) { }
        else if (IsRound(args.PreviousState)) backgroundMusicService.ChangeToDefaultMusic();
        else backgroundMusicService.Play();
    };

    private static bool IsRound(AppState state) => state is AppState.MiniGame or AppState.MetaMiniGame;
}
