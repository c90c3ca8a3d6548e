using System.Numerics;

namespace Zorva.Engine;

public enum RawInputKind { Press, Move, Release, KeyDown, KeyRepeat, KeyUp, Text, FocusLost, FocusGained, Paused, Resumed, Close }

/// <summary>
/// An input or window event. The left mouse button counts as finger 0, the right one as a key. <see cref="RawInputKind.KeyRepeat"/>
/// is sent repeatedly while a key is held, for text editing. Pasted text is reported like typed text.
/// </summary>
/// <param name="Id">The number of a finger, a <see cref="Key"/>, or the character code of typed text.</param>
/// <param name="Position">Pixels from the lower left corner of the window.</param>
public readonly record struct RawInput(RawInputKind Kind, int Id = 0, Vector2 Position = default);
