using System.Collections;

namespace Pexil.Engine;

/// <summary>
/// A coroutine: steps that the frame resumes. A step hands out nothing (next frame), a task, a condition, another routine or further steps. It ends
/// silently when its component's object is switched off or destroyed.
/// </summary>
public sealed class Routine
{
    private readonly CancellationToken whileActive;
    private Task runTask = Task.CompletedTask;
    private bool stopped;

    private Routine(CancellationToken whileActive) => this.whileActive = whileActive;

    public bool IsRunning => !runTask.IsCompleted && !IsOver;

    private bool IsOver => stopped || whileActive.IsCancellationRequested;

    /// <summary>The steps do not go on; the present one is not interrupted.</summary>
    public void Stop() => stopped = true;

    internal static Routine? Start(IEnumerator steps, Component host)
    {
        var whileActive = host.WhileActive;
        if (whileActive.IsCancellationRequested)
        {
            Report.Warning("{0} is not active and cannot run a routine", host);
            return null;
        }

        var routine = new Routine(whileActive);
        routine.runTask = routine.Run(steps);
        routine.runTask.Forget(host);
        return routine.runTask.IsCompleted ? null : routine;
    }

    private async Task Run(IEnumerator steps)
    {
        while (!IsOver && steps.MoveNext())
        {
            switch (steps.Current)
            {
                case Task task: await task; break;
                case Func<bool> condition: await Wait.Until(() => IsOver || condition()); break;
                case Routine other: await Wait.Until(() => IsOver || !other.IsRunning); break;
                case IEnumerator further: await Run(further); break;
                default: await Wait.NextFrame(); break;
            }
        }

        if (IsOver) (steps as IDisposable)?.Dispose();
    }
}
