namespace Game;

/// <summary>
/// A forced movement. Its end callbacks may start the next movement, which reuses this state if it is of the same kind. So the
/// callbacks run first, and the state ends afterwards only if they haven't restarted it.
/// </summary>
public abstract class WorldObjectStateMove(StateType type) : WorldObjectState(type)
{
    private int _activation;

    /// <summary>Whether the end callbacks are running. Another movement may replace this one then.</summary>
    public bool IsOver { get; private set; }

    public override void Reset()
    {
        _activation++;
        IsOver = false;
    }

    /// <summary>Ends the movement regularly, with its callbacks.</summary>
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
