namespace Pexil.Core;

/// <summary>What a button does under the finger. While it and the button's action run, it takes no second touch.</summary>
public abstract class TouchReaction : Component
{
    private bool isLocked;

    /// <summary>The graphic that the effect moves.</summary>
    public Transform? InterractiveObject;

    /// <summary>Plays the effect once.</summary>
    protected abstract Task Execute();

    /// <summary>The effect, then the action. Nothing at all while another is under way.</summary>
    public async Task ClickEffect(Func<Task> callback)
    {
        if (isLocked) return;
        isLocked = true;
        try
        {
            if (InterractiveObject.IsLive()) await Execute();
            else await Wait.NextFrame();
            await callback();
        }
        finally
        {
            // Also after a failure: a child could not get past a button that no longer answers.
            isLocked = false;
        }
    }

    protected override void Wake() => Scenes.SceneLoaded += Unlock;

    protected override void Destroyed() => Scenes.SceneLoaded -= Unlock;

    private void Unlock(Scene scene, SceneMode mode) => isLocked = false;
}

/// <summary>The graphic swells and comes back.</summary>
public sealed class BounceTouch : TouchReaction
{
    public float playingTime = 0.3f;
    public Vector3 from = Vector3.One, to = new(1.1f, 1.1f, 1);
    public Ease Ease = Ease.Linear;

    protected override async Task Execute()
    {
        var graphic = InterractiveObject!;
        Tween.Value(graphic.Owner, playingTime, () =>
        {
            var start = graphic.LocalScale;
            return part => graphic.LocalScale = part < 0.5f ? Vector3.Lerp(start, to, part * 2) : Vector3.Lerp(to, from, part * 2 - 1);
        }).With(Ease);
        await Wait.Seconds(playingTime.InMilliseconds() / 1000.0);
    }
}
