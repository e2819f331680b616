using System.Collections;

namespace Pexil.Foundation;

public enum InstructionStatus { Undefine = 0, Canceled = 1, Completed = 2, Faulted = 4 }

/// <summary>A routine that yields this waits until it has a status.</summary>
public class YieldTask : IEnumerator
{
    public InstructionStatus Status { get; set; }

    public virtual bool keepWaiting => Status == InstructionStatus.Undefine;

    // A routine steps through it like through any steps of another: one a frame, as long as it waits.
    bool IEnumerator.MoveNext() => keepWaiting;
    object? IEnumerator.Current => null;
    void IEnumerator.Reset() { }
}
