namespace Zorva.Engine;

/// <summary>Orders what lies below its object: a panel of greater depth lies wholly in front of the others.</summary>
public sealed class Panel : Component
{
    public int Depth { get; set; }

    /// <summary>Fades everything below the panel.</summary>
    public float Alpha { get; set; } = 1;
}
