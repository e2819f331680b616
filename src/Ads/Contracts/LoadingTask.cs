namespace Pexil.Ads;

/// <summary>Waits for a network. A limit counts from the first look, in real time; without one it may wait for ever.</summary>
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

    /// <summary>To be called before the first look.</summary>
    public void CancelAfter(float seconds) => waitTime = seconds;

    public virtual void Cancel() => Status = InstructionStatus.Canceled;
}
