namespace Pexil.Foundation;

/// <summary>Poses an object as one of its clips has it, without playing the clip.</summary>
public static class AnimationExtensions
{
    /// <summary>Never fails; a development build reports what went wrong.</summary>
    public static void SampleAnimation(this ClipPlayer animation, string clipName, float time)
    {
        try
        {
            var state = animation.State(clipName);
            animation.Play(clipName);
            state.Time = time;
            state.IsEnabled = true;
            animation.Sample();
            state.IsEnabled = false;
        }
        catch (Exception e)
        {
            if (Device.IsDevelopment) Report.Error("SampleAnimation() failed! " + e + " At " + (float)Clock.RealTime);
        }
    }

    public static void SetFirstFrameOfAnimation(this ClipPlayer animation, string clipName) => animation.SampleAnimation(clipName, 0);

    /// <summary>Fails for a clip that is not there.</summary>
    public static void SetLastFrameOfAnimation(this ClipPlayer animation, string clipName) =>
        animation.SampleAnimation(clipName, animation.State(clipName).Length);

    private static ClipState State(this ClipPlayer animation, string clipName) =>
        animation[clipName] ?? throw new KeyNotFoundException($"{animation} has no clip '{clipName}'");
}
