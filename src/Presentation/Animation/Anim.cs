namespace Pexil.Presentation;

/// <summary>Shortcuts for animations that are played with the sound of the same name, or only posed.</summary>
public static class Anim
{
    /// <summary>
    /// Plays an animation and its sound. With <paramref name="speedIsTime"/> the speed is the seconds that a pass is to take;
    /// an aligned sound is stretched to last as long as the pass.
    /// </summary>
    public static AnimBasic? PlayWithSound(
        out Sound? sound, SceneObject? sceneObject, string animName, float animSpeed, bool speedIsTime, WrapMode wrapMode, float soundVolume, float? timeStart, bool alignSound)
    {
        sound = null;
        if (AnimBasic.Create(sceneObject, animName) is not { } anim) return null;
        anim.Enabled = true;
        anim.WrapMode = wrapMode;
        // No time at all means the end at once.
        var isJump = speedIsTime && animSpeed == 0;
        if (isJump) (animSpeed, speedIsTime, alignSound) = (1, false, false);
        anim.Play(speedIsTime ? 1 / animSpeed : animSpeed, speedIsTime);
        if (isJump) timeStart = anim.Length;
        if (timeStart is { } time) anim.Time = time;
        if (isJump) anim.ApplyPose();

        var soundSpeed = !alignSound ? 1 : speedIsTime ? animSpeed : anim.Length / animSpeed;
        sound = Audio.PlaySound(animName, soundVolume, soundSpeed, alignSound, wrapMode == WrapMode.Loop);
        return anim;
    }

    public static AnimBasic? PlayWithSound(
        SceneObject? sceneObject, string animName, float animSpeed, bool speedIsTime, WrapMode wrapMode, float soundVolume, float? timeStart, bool alignSound) =>
        PlayWithSound(out _, sceneObject, animName, animSpeed, speedIsTime, wrapMode, soundVolume, timeStart, alignSound);

    /// <summary>Poses an object at a time of an animation, in seconds or in passes.</summary>
    public static void SetAnimTime(SceneObject? sceneObject, string animName, float time, bool isNormalized)
    {
        if (AnimBasic.Create(sceneObject, animName) is not { } anim) return;
        if (isNormalized) anim.NormalizedTime = time;
        else anim.Time = time;
        anim.ApplyPose();
    }
}
