namespace Pexil.Game;

/// <summary>Shows a burst of particles, with a sound, wherever the screen is touched.</summary>
public sealed class TouchSparkle : Component
{
    [Inject] private readonly AudioService audioService = null!;

    public ParticleSystem Particles = null!;
    public SerializedTune? Sound;

    protected override void Frame()
    {
        foreach (var touch in Touches.All)
        {
            if (touch.Phase != TouchPhase.Began) continue;
            Particles.EmitAt(Owner.Need<Camera>().ToWorld(touch.Position, 0), Particles.Burst);
            if (Sound is not null) audioService.Play(Sound.Tune);
        }
    }
}
