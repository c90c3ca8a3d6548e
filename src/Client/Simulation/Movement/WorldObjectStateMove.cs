namespace Game;

/// <summary>
/// A forced movement. Its end callbacks may reuse this object for another movement. In that case, the state stays active.
/// </summary>
public abstract class WorldObjectStateMove(StateType type) : WorldObjectState(type)
{
    private int _activation;

    /// <summary>True only while the end callbacks of a finished movement are running.</summary>
    public bool IsOver { get; private set; }

    public override void Reset()
    {
        _activation++;
        IsOver = false;
    }

    /// <summary>
    /// Runs the end callbacks, then ends the state, unless a callback has restarted it. IsOver is only true while the callbacks run.
    /// </summary>
    public void Complete()
    {
        if (IsOver) return;
        int activation = _activation;
        IsOver = true;
        DoEndActions();
        if (_activation != activation) return;
        IsOver = false;
        End();
    }

    protected abstract void DoEndActions();

    protected abstract void End();
}
