using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>Receives the clients' replays after a desync and saves them side by side, for comparison.</summary>
internal sealed class Uploads(string folder)
{
    private const int MaxHeader = 8192;
    private const int MaxReplay = 8_000_000;

    /// <summary>Maximum number of saved replays. When it is exceeded, the oldest is deleted.</summary>
    private const int MaxReplays = 100;

    /// <summary>Uploads that may be open at once: one per player. Each is kept in memory until it is complete.</summary>
    private const int MaxExpected = 6;

    /// <summary>Secret paths that were sent to clients and accept one upload each.</summary>
    private readonly List<string> _expected = [];
    private readonly Queue<string> _saved = [];
    private int _count;

    /// <summary>The start of an upload. It can't be confused with a packet, whose first byte is always 0.</summary>
    public static ReadOnlySpan<byte> RequestStart => "PUT /"u8;

    /// <summary>Creates an unguessable path for one upload.</summary>
    public string Expect()
    {
        if (_expected.Count == MaxExpected) _expected.RemoveAt(0);
        _expected.Add(RandomNumberGenerator.GetHexString(16));
        return _expected[^1];
    }

    /// <summary>Parses the HTTP header once it is complete, and removes it from the buffer. Returns a response if it is rejected.</summary>
    /// <param name="length">Receives the replay's length in bytes.</param>
    public byte[]? ReadHeader(ByteQueue request, ref int length)
    {
        int end = request.Bytes.IndexOf("\r\n\r\n"u8);
        if (end < 0) return request.Length > MaxHeader ? Respond("431 Request Header Fields Too Large") : null;
        string header = Encoding.ASCII.GetString(request.Bytes[..end]);
        length = FindLength(header);
        if (length < 0) return Respond("411 Length Required");
        if (length > MaxReplay) return Respond("413 Content Too Large");
        if (!_expected.Remove(header[RequestStart.Length..].Split(' ')[0])) return Respond("403 Forbidden");
        request.Drop(end + 4);
        return null;
    }

    /// <summary>Saves a replay and returns the HTTP response.</summary>
    public byte[] Save(ReadOnlySpan<byte> replay)
    {
        // Never use a file name that comes from a client.
        string path = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyyMMdd_HHmmss}_{++_count}.replay"));
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(path, replay);
            if (_saved.Count == MaxReplays) File.Delete(_saved.Dequeue());
            _saved.Enqueue(path);
            Console.WriteLine($"replay: {path}");
            return Respond("201 Created");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.WriteLine($"a replay couldn't be saved: {e.Message}");
            return Respond("507 Insufficient Storage");
        }
    }

    private static int FindLength(string header)
    {
        foreach (string line in header.Split("\r\n"))
        {
            if (line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase) && int.TryParse(line.AsSpan(15).Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out int length)) return length;
        }
        return -1;
    }

    private static byte[] Respond(string status) => Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
}
