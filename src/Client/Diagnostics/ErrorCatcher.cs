using Zorva.Engine;

namespace Game;

/// <summary>Reports errors.</summary>
public sealed class ErrorCatcher : Behaviour
{
    public void Init(string crashFolder) { }
}
