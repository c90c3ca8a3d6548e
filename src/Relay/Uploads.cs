using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Security.Cryptography;
using System.Text;

namespace Zorva.Relay;

/// <summary>Keeps the replays of battles on which clients disagreed, so that they lie side by side.</summary>
internal sealed class Uploads(string folder)
{
    private const int LongestHead = 8192;
    private const int LongestReplay = 8_000_000;

    /// <summary>New ones take the place of the oldest. A battle has no more players than are expected, and each replay is held until it is whole.</summary>
    private const int MostReplays = 100, MostExpected = 6;

    /// <summary>Where the next ones may be put, by those who were told.</summary>
    private readonly List<string> _expected = [];
    private readonly Queue<string> _kept = [];
    private int _count;

    /// <summary>A packet never begins like this: its first byte is 0.</summary>
    public static ReadOnlySpan<byte> Begin => "PUT /"u8;

    /// <summary>A place for one replay, which nobody can guess.</summary>
    public string Expect()
    {
        if (_expected.Count == MostExpected) _expected.RemoveAt(0);
        _expected.Add(RandomNumberGenerator.GetHexString(16));
        return _expected[^1];
    }

    /// <summary>Takes the head of a web request, once it is complete. Gives the answer when that refuses it, else the length of the replay.</summary>
    public byte[]? TakeHead(ByteQueue request, ref int length)
    {
        int end = request.Bytes.IndexOf("\r\n\r\n"u8);
        if (end < 0) return request.Length > LongestHead ? Answer("431 Request Header Fields Too Large") : null;
        string head = Encoding.ASCII.GetString(request.Bytes[..end]);
        length = FindLength(head);
        if (length < 0) return Answer("411 Length Required");
        if (length > LongestReplay) return Answer("413 Content Too Large");
        if (!_expected.Remove(head[Begin.Length..].Split(' ')[0])) return Answer("403 Forbidden");
        request.Drop(end + 4);
        return null;
    }

    /// <summary>Gives the answer.</summary>
    public byte[] Keep(ReadOnlySpan<byte> replay)
    {
        // Never a name that a client gave.
        string path = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyyMMdd_HHmmss}_{++_count}.replay"));
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(path, replay);
            if (_kept.Count == MostReplays) File.Delete(_kept.Dequeue());
            _kept.Enqueue(path);
            Console.WriteLine($"replay: {path}");
            return Answer("201 Created");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.WriteLine($"replay lost: {e.Message}");
            return Answer("507 Insufficient Storage");
        }
    }

    private static int FindLength(string head)
    {
        foreach (string line in head.Split("\r\n"))
        {
            if (line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase) && int.TryParse(line.AsSpan(15).Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out int length)) return length;
        }
        return -1;
    }

    private static byte[] Answer(string status) => Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
}
