using System.Numerics;

namespace Zorva.Engine;

public enum RawInputKind { Press, Move, Release, KeyDown, KeyRepeat, KeyUp, Text, FocusLost, FocusGained, Paused, Resumed, Close }

/// <summary>
/// One thing that the player or the system did. The mouse is finger 0 while its left button is down; the right one is a key.
/// <see cref="RawInputKind.KeyRepeat"/> is the system's repeat of a held key, meant for editing text. Pasted text arrives as if typed.
/// </summary>
/// <param name="Id">A finger for the first three kinds, a <see cref="Key"/> for keys, a character code for text.</param>
/// <param name="Position">Pixels from the lower left corner of the window.</param>
public readonly record struct RawInput(RawInputKind Kind, int Id = 0, Vector2 Position = default);
