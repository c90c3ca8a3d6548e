using Zorva.Engine;

namespace Game;

/// <summary>The line that joins a team's roles in a scene. Nothing reads it yet: scenes may carry it.</summary>
public sealed class TeamLine : Component
{
    public Curve runFactor = new();
#pragma warning disable RS0030 // For the eye only.
    public float atomDis = 5;
#pragma warning restore RS0030
}
