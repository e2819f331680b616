namespace Pexil.Ads;

/// <summary>Waits for an ad network. A time limit counts in real time from when a routine begins to wait; without one it may wait for ever.</summary>
public class LoadingTask : YieldTask
{
    private double waitUntilTime = -1;
    private float waitTime;

    public override bool keepWaiting
    {
        get
        {
            if (waitUntilTime < 0) waitUntilTime = Clock.RealTime + waitTime;
            if (!base.keepWaiting) return false;
            if (waitTime <= 0 || Clock.RealTime <= waitUntilTime) return true;
            Cancel();
            return false;
        }
    }

    /// <summary>To be called before a routine begins to wait.</summary>
    public void CancelAfter(float seconds) => waitTime = seconds;

    public virtual void Cancel() => Status = InstructionStatus.Canceled;
}
