using Zorva.Engine;

namespace Game;

/// <summary>Settings for a line that connects a team's roles. Unused, but scenes may contain this component.</summary>
public sealed class TeamLine : Component
{
    public Curve runFactor = new();
#pragma warning disable RS0030 // Only used for drawing.
    public float atomDis = 5;
#pragma warning restore RS0030
}
