namespace Zorva.Engine;

internal enum VoiceKind { Sine, Triangle, Square, Saw, Noise }

/// <summary>The settings of a synthesized voice.</summary>
/// <param name="Rise">The attack in seconds.</param>
/// <param name="Fall">
/// The release in seconds, at the end of the tone. If infinite, the release takes up the whole tone after the attack.
/// </param>
/// <param name="Low">The cutoff frequencies of the low-pass filter in Hz, at the start and at the end of a tone.</param>
/// <param name="High">The cutoff frequencies of the high-pass filter in Hz, at the start and at the end of a tone.</param>
/// <param name="Shake">The vibrato: its rate in Hz, and its depth relative to the pitch.</param>
internal sealed record Voice(VoiceKind Kind, float Volume, float Rise, float Fall, float[] Low, float[] High, float[] Shake);
