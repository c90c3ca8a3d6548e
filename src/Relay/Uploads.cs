using System;
using System.Globalization;
using System.IO;
using System.Text;

namespace Zorva.Relay;

/// <summary>Keeps the replays of battles on which clients disagreed, so that they lie side by side.</summary>
internal sealed class Uploads(string folder)
{
    private const int LongestHead = 8192;
    private const int LongestReplay = 8_000_000;
    private const int MostReplays = 100;

    private int _count;

    /// <summary>A packet never begins like this: its first byte is 0.</summary>
    public static ReadOnlySpan<byte> Begin => "PUT /"u8;

    /// <summary>The answer to a web request, or nothing until it is complete.</summary>
    public byte[]? Take(ByteQueue request)
    {
        int head = request.Bytes.IndexOf("\r\n\r\n"u8);
        if (head < 0) return request.Length > LongestHead ? Answer("431 Request Header Fields Too Large") : null;
        int length = FindLength(Encoding.ASCII.GetString(request.Bytes[..head]));
        if (length < 0) return Answer("411 Length Required");
        if (length > LongestReplay || _count >= MostReplays) return Answer("413 Content Too Large");
        if (request.Length < head + 4 + length) return null;
        return Answer(Save(request.Bytes.Slice(head + 4, length)) ? "201 Created" : "507 Insufficient Storage");
    }

    private bool Save(ReadOnlySpan<byte> replay)
    {
        // Never a name that a client gave.
        string path = Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyyMMdd_HHmmss}_{++_count}.replay"));
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllBytes(path, replay);
            Console.WriteLine($"replay: {path}");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.WriteLine($"replay lost: {e.Message}");
            return false;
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
