using System.Numerics;

namespace Zorva.Engine;

public enum FingerPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A touch on the screen, or one that is simulated with the mouse or the keyboard.</summary>
/// <param name="Position">Pixels from the lower left corner of the window.</param>
/// <param name="Moved">Movement since the last rendered frame, in pixels.</param>
public readonly record struct Finger(int Id, FingerPhase Phase, Vector2 Position, Vector2 Moved);
