namespace Pexil.Game;

/// <summary>
/// Listens to what the character says and tells its animator how loud and how bright that is, so that the mouth opens
/// with the syllables and grows round where the voice does.
/// </summary>
public sealed class VoiceMouth : Component
{
    private const string LoudnessParameter = "Voice_Loudness", BrightnessParameter = "Voice_Brightness";

    public MainCharacter Character = null!;
    public Animator Animator = null!;

    private readonly float[] samples = new float[1024];

    protected override void Frame()
    {
        if (Character.Voice is not { IsPlaying: true } voice)
        {
            Animator.Set(LoudnessParameter, 0f);
            return;
        }

        voice.Hear(samples);
        float energy = 0, change = 0;
        for (var i = 1; i < samples.Length; i++)
        {
            energy += samples[i] * samples[i];
            change += (samples[i] - samples[i - 1]) * (samples[i] - samples[i - 1]);
        }

        Animator.Set(LoudnessParameter, MathF.Sqrt(energy / samples.Length));
        // The speed at which the sample changes, as a frequency.
        Animator.Set(BrightnessParameter, energy > 1e-6f ? MathF.Sqrt(change / energy) * voice.Clip!.Rate / MathF.Tau : 0);
    }
}
