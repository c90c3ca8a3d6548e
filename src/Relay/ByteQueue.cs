using System;

namespace Zorva.Relay;

/// <summary>Bytes that come at one end and leave at the other.</summary>
internal sealed class ByteQueue
{
    private const int Least = 1024;

    private byte[] _bytes = new byte[Least];
    private int _start, _end;

    public int Length => _end - _start;

    public ReadOnlySpan<byte> Bytes => _bytes.AsSpan(_start, Length);

    public void Add(ReadOnlySpan<byte> bytes)
    {
        if (_end + bytes.Length > _bytes.Length)
        {
            byte[] room = Length + bytes.Length > _bytes.Length ? new byte[Math.Max(_bytes.Length * 2, Length + bytes.Length)] : _bytes;
            Buffer.BlockCopy(_bytes, _start, room, 0, Length);
            (_bytes, _start, _end) = (room, 0, Length);
        }
        bytes.CopyTo(_bytes.AsSpan(_end));
        _end += bytes.Length;
    }

    public void Drop(int count)
    {
        _start += count;
        if (_start < _end) return;
        _start = _end = 0;
        if (_bytes.Length > 64 * Least) _bytes = new byte[Least];
    }
}
