using System;
using System.Collections.Generic;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace Zorva.Tests;

/// <summary>A content server on this machine. What it doesn't have it answers with 404.</summary>
internal sealed class ContentServer : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly Lock _lock = new();
    private int _open;

    public ContentServer()
    {
        using (TcpListener free = new(IPAddress.Loopback, 0))
        {
            free.Start();
            Url = "http://127.0.0.1:" + ((IPEndPoint)free.LocalEndpoint).Port;
        }
        _listener.Prefixes.Add(Url + "/");
        _listener.Start();
        Start(Listen);
    }

    public string Url { get; }

    /// <summary>What is served, by path.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>The paths that were asked for, in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>What was posted: the path with its query, and the text.</summary>
    public List<(string Url, string Text)> Posts { get; } = [];

    /// <summary>Nobody is answered while it is reset.</summary>
    public ManualResetEventSlim Answers { get; } = new(true);

    /// <summary>Whether each answer breaks off before its last byte.</summary>
    public bool BreaksOff { get; init; }

    /// <summary>The most requests that were being answered at once.</summary>
    public int MostAtOnce { get; private set; }

    public void Dispose() => _listener.Close();

    private static void Start(Action work) => new Thread(() =>
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
        {
            // The test is over.
        }
    })
    { IsBackground = true }.Start();

    private void Listen()
    {
        while (true)
        {
            HttpListenerContext context = _listener.GetContext();
            Start(() => Answer(context));
        }
    }

    private void Answer(HttpListenerContext context)
    {
        string path = context.Request.Url!.AbsolutePath;
        string posted = new StreamReader(context.Request.InputStream).ReadToEnd();
        lock (_lock)
        {
            Requests.Add(path);
            if (context.Request.HttpMethod == "POST") Posts.Add((context.Request.RawUrl!, posted));
            MostAtOnce = Math.Max(MostAtOnce, ++_open);
        }
        Answers.Wait();
        lock (_lock) _open--;
        HttpListenerResponse response = context.Response;
        if (Files.TryGetValue(path, out byte[]? file))
        {
            response.ContentLength64 = file.Length;
            response.OutputStream.Write(file, 0, file.Length - (BreaksOff ? 1 : 0));
        }
        else response.StatusCode = 404;
        // Disposing would cut the connection unannounced, and lose the next request that is already on it.
        if (BreaksOff) response.Abort();
        else response.Close();
    }
}
