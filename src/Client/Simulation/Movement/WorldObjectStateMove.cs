namespace Game;

/// <summary>
/// A forced movement. When it ends, its callbacks may start another movement of the same kind, which reuses this object. So the
/// callbacks run first, and the state only ends if they haven't restarted it.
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

    /// <summary>Runs the end callbacks, then ends the movement, unless a callback has started a new one.</summary>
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
