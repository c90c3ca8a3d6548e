using System;

namespace Zorva.Tests;

/// <summary>
/// Generates corrupted battle packets for fuzzing. Half of them have a valid checksum, so that the receiver parses the body. The length
/// and the flag at the start of a packet always stay valid: otherwise, the receiver would stop reading the TCP stream.
/// </summary>
/// <param name="bodies">The bodies to corrupt. By default, these are logic frames that a server sends.</param>
internal sealed class AlteredPackets(int seed, params byte[][] bodies)
{
    private static readonly byte[] s_subIDs = [150, 151, 152, 3, 4, 1, 2];

    private readonly Random _random = new(seed);
    private readonly byte[][] _bodies = bodies.Length > 0 ? bodies : [SamplePackets.Frame(1000, 0), SamplePackets.Frame(1000, 6), SamplePackets.Batch(6), []];

    public byte[] Next()
    {
        byte[] body = [.. _bodies[_random.Next(_bodies.Length)]];
        byte subID = s_subIDs[_random.Next(s_subIDs.Length)];
        if (_random.Next(2) == 0) return SamplePackets.Bytes(subID, (uint)_random.Next(5), Alter(Cut(body)));
        byte[] packet = SamplePackets.Bytes(subID, 0, body);
        Alter(packet.AsSpan(6));
        return packet;
    }

    /// <summary>Overwrites up to six bytes, mostly with high values, which make varints continue in the next byte.</summary>
    public void Alter(Span<byte> bytes)
    {
        for (int i = _random.Next(6); i >= 0 && bytes.Length > 0; i--)
            bytes[_random.Next(bytes.Length)] = (byte)(_random.Next(2) == 0 ? _random.Next(256) : _random.Next(240, 256));
    }

    /// <summary>Truncates the data at a random position, with a probability of 25 %.</summary>
    public byte[] Cut(byte[] bytes) => _random.Next(4) == 0 ? bytes[..(_random.Next(bytes.Length + 1))] : bytes;

    private byte[] Alter(byte[] bytes)
    {
        Alter(bytes.AsSpan());
        return bytes;
    }
}
