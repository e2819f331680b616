using System.Collections;

namespace Pexil.Foundation;

/// <summary>Runs frame-stepped routines for those who have no object of their own.</summary>
public interface IRoutineRunner
{
    /// <summary>Runs the steps up to the first wait at once; null if that was all.</summary>
    Routine? StartRoutine(IEnumerator routine);

    void StopRoutine(Routine? routine);
}
