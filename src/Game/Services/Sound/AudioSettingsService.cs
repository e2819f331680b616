namespace Pexil.Game;

/// <summary>The sound settings of a new installation.</summary>
public sealed class AudioSettingsData : DataAsset
{
    public float MusicVolume = 1, SoundsVolume = 1;
    public bool MusicEnable = true, SoundsEnable = true;
}

/// <summary>Keeps the parents' sound settings; tells of each write, also when nothing changed.</summary>
public sealed class AudioSettingsService
{
    private const float ZeroVolume = 0;
    private static readonly DataKey SettingsDataKey = new("Settings", "Audio");

    private readonly PrefsSaveLoadService saveLoadService;
    private readonly Record settings;

    public AudioSettingsService(AudioSettingsData defaults, PrefsSaveLoadService saveLoadService)
    {
        this.saveLoadService = saveLoadService;
        settings = saveLoadService.LoadOr(SettingsDataKey, new Record
        {
            MusicVolume = defaults.MusicVolume,
            SoundsVolume = defaults.SoundsVolume,
            MusicEnable = defaults.MusicEnable,
            SoundsEnable = defaults.SoundsEnable,
        });
    }

    public event EventHandler<float>? OnChangeMusicVolume;
    public event EventHandler<float>? OnChangeSoundsVolume;
    public event EventHandler<bool>? OnChangeMusicEnable;
    public event EventHandler<bool>? OnChangeSoundsEnable;

    /// <summary>0 while music is off; the stored volume stays.</summary>
    public float MusicVolume
    {
        get => MusicEnable ? settings.MusicVolume : ZeroVolume;
        set => Store(settings.MusicVolume = value, OnChangeMusicVolume);
    }

    /// <summary>Kept, but nothing listens to it: sounds and voices are always heard.</summary>
    public float SoundsVolume
    {
        get => SoundsEnable ? settings.SoundsVolume : ZeroVolume;
        set => Store(settings.SoundsVolume = value, OnChangeSoundsVolume);
    }

    public bool MusicEnable
    {
        get => settings.MusicEnable;
        set => Store(settings.MusicEnable = value, OnChangeMusicEnable);
    }

    /// <summary>Kept like <see cref="SoundsVolume"/>: nothing listens to it.</summary>
    public bool SoundsEnable
    {
        get => settings.SoundsEnable;
        set => Store(settings.SoundsEnable = value, OnChangeSoundsEnable);
    }

    public void SaveSettings() => saveLoadService.Save(SettingsDataKey, settings);

    private void Store<T>(T value, EventHandler<T>? listeners)
    {
        SaveSettings();
        listeners?.Invoke(this, value);
    }

    private sealed class Record
    {
        public float MusicVolume, SoundsVolume;
        public bool MusicEnable, SoundsEnable;
    }
}
