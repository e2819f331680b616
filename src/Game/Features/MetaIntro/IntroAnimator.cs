namespace Pexil.Game;

/// <summary>Plays the introduction's picture, whose animators wait switched off.</summary>
public sealed class IntroAnimator : NarvoSceneComponent
{
    public List<Animator> Animators = [];

    public Task StartIntro()
    {
        foreach (var animator in Animators) animator.IsEnabled = true;
        return Task.CompletedTask;
    }

    public void Pause() => SetSpeed(0);

    public void Resume() => SetSpeed(1);

    /// <summary>The picture goes on until the scene has faded.</summary>
    public void Stop() { }

    private void SetSpeed(float speed)
    {
        foreach (var animator in Animators) animator.Speed = speed;
    }
}
