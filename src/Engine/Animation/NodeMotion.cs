namespace Zorva.Engine;

/// <summary>
/// What a clip does with one node. Places, turns and sizes come on top of how the node rests in its template, so that
/// figures of different build share their clips.
/// </summary>
/// <param name="Node">The name of an object at any depth, a path, or "." for the animated object itself.</param>
public sealed record NodeMotion(string Node)
{
    /// <summary>Its values stand by themselves, not on top of how the node rests: for a camera that goes its way over a map.</summary>
    public bool IsFixed { get; init; }

    public Track? At { get; init; }

    /// <summary>Degrees around the axes of the parent.</summary>
    public Track? Turn { get; init; }

    public Track? Scale { get; init; }

    /// <summary>The colour of the node's widget.</summary>
    public Track? Colour { get; init; }

    /// <summary>The opacity of the node's widget, or else of its panel.</summary>
    public Track? Alpha { get; init; }

    /// <summary>The node is active while this is above one half.</summary>
    public Track? Active { get; init; }

    internal MovedParts Parts =>
        (At != null ? MovedParts.At : 0) | (Turn != null ? MovedParts.Turn : 0) | (Scale != null ? MovedParts.Scale : 0)
        | (Colour != null ? MovedParts.Colour : 0) | (Alpha != null ? MovedParts.Alpha : 0) | (Active != null ? MovedParts.Active : 0);
}

/// <summary>What of a node the clips of a controller move. The rest belongs to whoever else writes it.</summary>
[System.Flags]
internal enum MovedParts { At = 1, Turn = 2, Scale = 4, Colour = 8, Alpha = 16, Active = 32 }
