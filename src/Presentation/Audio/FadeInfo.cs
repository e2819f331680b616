namespace Pexil.Presentation;

/// <summary>A volume on its way, in game time.</summary>
public struct FadeInfo
{
    public bool Active { get; private set; }

    /// <summary>The owner ends with the fade.</summary>
    public bool SelfDestruct { get; private set; }

    public double TimeStart { get; private set; }
    public float Duration { get; private set; }
    public float VolumeStart { get; private set; }
    public float VolumeEnd { get; private set; }

    /// <summary>A negative duration starts nothing; a negative end goes to 0 and ends the owner.</summary>
    public void Initialize(float volumeStart, float volumeEnd, float duration)
    {
        Active = duration >= 0;
        SelfDestruct = volumeEnd < 0;
        TimeStart = Clock.Time;
        Duration = MathF.Abs(duration);
        VolumeStart = Math.Clamp(volumeStart, 0, 1);
        VolumeEnd = Math.Clamp(volumeEnd, 0, 1);
    }

    /// <summary>False when the owner is to end. A fade without duration leaves the volume as it is.</summary>
    public bool Advance(ref float volume)
    {
        if (!Active) return true;
        if (Duration > float.Epsilon)
        {
            var t = Math.Clamp((float)((Clock.Time - TimeStart) / Duration), 0, 1);
            volume = VolumeStart + (VolumeEnd - VolumeStart) * t;
            if (t < 1) return true;
        }

        Active = false;
        return !SelfDestruct;
    }
}
