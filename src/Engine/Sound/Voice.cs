namespace Zorva.Engine;

internal enum VoiceKind { Sine, Triangle, Square, Saw, Noise }

/// <summary>What a tone or a noise sounds like. Pairs are values at its beginning and at its end.</summary>
/// <param name="Rise">Seconds until it is loud.</param>
/// <param name="Fall">Seconds in which it fades at its end; endless: from when it is loud.</param>
/// <param name="Low">Only what is lower passes, in Hertz.</param>
/// <param name="High">Only what is higher passes.</param>
/// <param name="Shake">How often in a second its pitch goes up and down, and by what share.</param>
internal sealed record Voice(VoiceKind Kind, float Volume, float Rise, float Fall, float[] Low, float[] High, float[] Shake);
