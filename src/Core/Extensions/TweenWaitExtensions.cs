namespace Pexil.Core;

public static class TweenWaitExtensions
{
    public static Task WaitWhileActiveTask(this Tween tween) => Wait.UntilLater(() => !tween.IsActive);

    /// <summary>Ends when the tween is not complete: in the next frame for one that is under way.</summary>
    public static Task WaitWhileCompleteTask(this Tween tween) => Wait.UntilLater(() => !tween.IsComplete);
}
