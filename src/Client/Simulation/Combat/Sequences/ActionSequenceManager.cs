namespace Game;

/// <summary>The skills that run.</summary>
public sealed partial class ActionSequenceManager : BaseDataManager<ActionSequence>
{
    public void Init() { }
    public void Destroy() { }
    public void Simulate() { }

    /// <summary>Ends all that a role does.</summary>
    public void CompleteImmediate(int roleID) { }
}
