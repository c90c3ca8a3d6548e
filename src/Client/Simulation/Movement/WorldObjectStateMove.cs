namespace Game;

/// <summary>
/// A forced movement. What it does at its end may start the next one, of either kind: for that one the old movement is
/// over and makes way. So the end actions run first, and the state ends after them only if it is still the same.
/// </summary>
public abstract class WorldObjectStateMove(StateType type) : WorldObjectState(type)
{
    private int _activation;

    /// <summary>Its end actions are running.</summary>
    public bool IsOver { get; private set; }

    public override void Reset()
    {
        _activation++;
        IsOver = false;
    }

    /// <summary>Comes to its own end.</summary>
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
