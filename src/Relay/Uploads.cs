using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>After a desync, receives the replays of all clients and saves them in one folder, so that they can be compared.</summary>
internal sealed class Uploads(string folder)
{
    private const int MaxHeader = 8192;
    private const int MaxReplay = 8_000_000;

    /// <summary>Maximum number of replays to keep from this run. If there are more, the oldest one is deleted.</summary>
    private const int MaxReplays = 100;

    /// <summary>
    /// Maximum number of unused upload paths, one for each player. This limits memory use, because uploads are kept in memory until they
    /// are complete.
    /// </summary>
    private const int MaxExpected = 6;

    /// <summary>The secret URL paths that were sent to clients. Each can be used for one upload.</summary>
    private readonly List<string> _expected = [];
    private readonly Queue<string> _saved = [];
    private int _count;

    /// <summary>The first bytes of every upload. Packets always start with a 0, so the two can't be confused.</summary>
    public static ReadOnlySpan<byte> RequestStart => "PUT /"u8;

    /// <summary>Allows one more upload, and returns its secret URL path.</summary>
    public string Expect()
    {
        if (_expected.Count == MaxExpected) _expected.RemoveAt(0);
        _expected.Add(RandomNumberGenerator.GetHexString(16));
        return _expected[^1];
    }

    /// <summary>
    /// If the HTTP header is complete, parses it and removes it from the buffer. Returns an error response if the upload is rejected,
    /// otherwise null.
    /// </summary>
    /// <param name="length">Receives the replay's length in bytes. Unchanged while the header is incomplete.</param>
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
        // Never use a file name that comes from a client, because it could point to any folder.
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
