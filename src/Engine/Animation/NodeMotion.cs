using System;

namespace Zorva.Engine;

/// <summary>
/// A node's tracks in a clip. Position, rotation and scale are relative to the node's rest pose, so that characters with different
/// proportions can share clips.
/// </summary>
/// <param name="Node">The name of an object at any depth, a path, or "." for the animated object itself.</param>
public sealed record NodeMotion(string Node)
{
    /// <summary>Whether the values are absolute instead of relative to the rest pose, for example for a camera's path over a map.</summary>
    public bool IsFixed { get; init; }

    public Track? At { get; init; }

    /// <summary>The rotation in degrees around the parent's axes.</summary>
    public Track? Turn { get; init; }

    public Track? Scale { get; init; }

    /// <summary>The colour of the node's widget.</summary>
    public Track? Colour { get; init; }

    /// <summary>The opacity of the node's widget, or of its panel if it has no widget.</summary>
    public Track? Alpha { get; init; }

    /// <summary>The node is active while this value is above 0.5.</summary>
    public Track? Active { get; init; }

    /// <summary>Whether the node moves or changes during the clip, instead of only holding a pose.</summary>
    public bool IsMoving => Array.Exists([At, Turn, Scale, Colour, Alpha, Active], static track => track is { IsConstant: false });

    internal MovedParts Parts =>
        (At != null ? MovedParts.At : 0) | (Turn != null ? MovedParts.Turn : 0) | (Scale != null ? MovedParts.Scale : 0)
        | (Colour != null ? MovedParts.Colour : 0) | (Alpha != null ? MovedParts.Alpha : 0) | (Active != null ? MovedParts.Active : 0);
}

/// <summary>The properties of a node that a controller's clips animate. The animator leaves all others unchanged.</summary>
[Flags]
internal enum MovedParts { At = 1, Turn = 2, Scale = 4, Colour = 8, Alpha = 16, Active = 32 }
