/*
 * Keeps unread bytes contiguous between two offsets of one array, so that Bytes can expose them
 * without copying.
 */
using System;

namespace Zorva.Relay;

/// <summary>A FIFO buffer of bytes that grows as needed.</summary>
internal sealed class ByteQueue
{
    private const int MinCapacity = 1024;

    private byte[] _bytes = new byte[MinCapacity];
    private int _start, _end;

    public int Length => _end - _start;

    /// <summary>
    /// Read this view before the next Add, which may move the bytes.
    /// </summary>
    public ReadOnlySpan<byte> Bytes => _bytes.AsSpan(_start, Length);

    public void Add(ReadOnlySpan<byte> bytes)
    {
        if (_end + bytes.Length > _bytes.Length)
        {
            // With 400 bytes at offset 600 of 1024, adding 100 only slides them to the front;
            // BlockCopy handles the overlap.
            byte[] target = Length + bytes.Length > _bytes.Length ? new byte[Math.Max(_bytes.Length * 2, Length + bytes.Length)] : _bytes;
            Buffer.BlockCopy(_bytes, _start, target, 0, Length);
            (_bytes, _start, _end) = (target, 0, Length);
        }
        bytes.CopyTo(_bytes.AsSpan(_end));
        _end += bytes.Length;
    }

    public void Drop(int count)
    {
        _start += count;
        if (_start < _end) return;
        _start = _end = 0;
        // Once empty, an array above 65,536 bytes is replaced, so a burst doesn't keep its memory.
        if (_bytes.Length > 64 * MinCapacity) _bytes = new byte[MinCapacity];
    }
}
