using System;

namespace Zorva.Tests;

/// <summary>
/// Packets of a battle with bytes changed, ends cut off and lengths made up. Half of them have a right checksum and so
/// get past it. The length and the flag in front are always right, so that a stream goes on behind them.
/// </summary>
/// <param name="bodies">What is altered; else frames that a client gets.</param>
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

    /// <summary>Changes some bytes in place. Half of the new ones are such as lengths and numbers have that go on and on.</summary>
    public void Alter(Span<byte> bytes)
    {
        for (int i = _random.Next(6); i >= 0 && bytes.Length > 0; i--)
            bytes[_random.Next(bytes.Length)] = (byte)(_random.Next(2) == 0 ? _random.Next(256) : _random.Next(240, 256));
    }

    /// <summary>Loses its end now and then.</summary>
    public byte[] Cut(byte[] bytes) => _random.Next(4) == 0 ? bytes[..(_random.Next(bytes.Length + 1))] : bytes;

    private byte[] Alter(byte[] bytes)
    {
        Alter(bytes.AsSpan());
        return bytes;
    }
}
