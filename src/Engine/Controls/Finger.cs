using System.Numerics;

namespace Zorva.Engine;

public enum FingerPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, or the mouse with its button down.</summary>
/// <param name="Position">Pixels from the lower left corner of the window.</param>
/// <param name="Moved">The way since the last frame.</param>
public readonly record struct Finger(int Id, FingerPhase Phase, Vector2 Position, Vector2 Moved);
