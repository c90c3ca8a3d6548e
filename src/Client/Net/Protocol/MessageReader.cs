/*
 * Walks through a buffer with a cursor, _at, and a limit, _end, which narrows to the nested
 * message while one is read. Fields reads a key, then either lets the matching MessageField call
 * back into Number, Text or Message, or skips the value and keeps its raw bytes in Unknown. An
 * error moves the cursor to the limit, which ends the loops. An instance can be reused, but only
 * for one message at a time.
 */
using System;
using System.Collections.Generic;
using System.Text;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>
/// Deserializes messages from untrusted data. Reading stops at the first error, so the message may then be incomplete.
/// </summary>
internal sealed class MessageReader
{
    private byte[] _bytes = [];
    private int _at;
    private int _end;
    private bool _failed;

    /// <summary>Deserializes the first <paramref name="len"/> bytes into an empty message. Returns false if they are malformed.</summary>
    public bool Read(MessageForm form, ProtocolMessage message, byte[]? bytes, int len)
    {
        // As a uint, a negative len exceeds any array length, so one comparison rejects it too.
        if (bytes == null || (uint)len > (uint)bytes.Length) return false;
        (_bytes, _at, _end, _failed) = (bytes, 0, len, false);
        Fields(form, message);
        _bytes = [];
        return !_failed;
    }

    public long Number() => Varint.TryRead(_bytes.AsSpan(0, _end), ref _at, out ulong number) ? (long)number : Fail();

    public string Text()
    {
        int length = Length();
        _at += length;
        return Encoding.UTF8.GetString(_bytes, _at - length, length);
    }

    public void Message(MessageForm form, ProtocolMessage message)
    {
        int outerEnd = _end;
        // Length moves _at past the length prefix, so it must be evaluated before _at is added.
        _end = Length() + _at;
        Fields(form, message);
        // After an error, _end stays at the inner limit, where _at is too, so the outer loops also
        // stop.
        if (!_failed) _end = outerEnd;
    }

    private void Fields(MessageForm form, ProtocolMessage message)
    {
        while (_at < _end)
        {
            int start = _at;
            var key = (ulong)Number();
            MessageField? field = form.Find(key >> 3);
            // A known tag with another wire type is treated as unknown: its bytes are kept and the
            // property isn't set.
            if (field != null && (ulong)field.Wire == (key & 7)) field.Read(message, this);
            else
            {
                Skip(key);
                if (!_failed) (message.Unknown ??= []).AddRange(_bytes.AsSpan(start, _at - start));
            }
        }
    }

    /// <summary>Skips an unknown field, including everything inside it if it is a group.</summary>
    private void Skip(ulong key)
    {
        // The number of open groups. A start makes it 1, the fields inside are skipped one by one,
        // and the end makes it 0, which returns. An end without a start gives -1 and fails.
        int groups = 0;
        while (true)
        {
            if (key >> 3 == 0) Fail();
            switch ((WireType)(key & 7))
            {
                case WireType.Number: Number(); break;
                case WireType.Eight: Pass(8); break;
                case WireType.Bytes: Pass(Length()); break;
                case WireType.GroupStart: groups++; break;
                case WireType.GroupEnd: groups--; break;
                case WireType.Four: Pass(4); break;
                default: Fail(); break;
            }
            if (groups < 0) Fail();
            if (groups <= 0 || _failed) return;
            key = (ulong)Number();
        }
    }

    private void Pass(int length)
    {
        if (length > _end - _at) Fail();
        else _at += length;
    }

    private int Length()
    {
        long length = Number();
        // Checked as a long, because the cast to int could turn an oversized length into a
        // plausible one.
        return length >= 0 && length <= _end - _at ? (int)length : Fail();
    }

    /// <summary>
    /// Returns 0 so that callers can use it as a number or length and carry on until their loop
    /// ends.
    /// </summary>
    private int Fail()
    {
        _failed = true;
        _at = _end;
        return 0;
    }
}
