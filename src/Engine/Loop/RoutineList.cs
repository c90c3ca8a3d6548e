using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>All running coroutines, in the order in which they were started.</summary>
internal sealed class RoutineList
{
    private readonly List<Routine> _routines = [];

    // The number of coroutines started in earlier frames. Run skips those started in this frame, as they have already had their first step.
    private int _startedBefore;

    public Routine Start(Behaviour owner, IEnumerator<Wait?> steps)
    {
        Routine routine = new(owner, steps);
        _routines.Add(routine);
        routine.Step();
        return routine;
    }

    public void BeginFrame()
    {
        _routines.RemoveAll(static r => r.IsEnded);
        _startedBefore = _routines.Count;
    }

    /// <summary>Continues the coroutines that were started in earlier frames, except those that wait for the end of the frame.</summary>
    public void Run()
    {
        for (int i = 0; i < _startedBefore; i++)
        {
            if (!_routines[i].WaitsForEndOfFrame) _routines[i].Continue();
        }
    }

    /// <summary>Continues the coroutines that wait for the end of the frame, including those started in this frame.</summary>
    public void RunEndOfFrame()
    {
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            if (_routines[i].WaitsForEndOfFrame) _routines[i].Continue();
        }
    }
}
