using System;
using System.Collections.Generic;
using System.IO;
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace Zorva.Tests;

/// <summary>A local content server. It responds with 404 if a file is missing.</summary>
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

    /// <summary>The available files by path.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>The requested paths in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>The received POST requests. Url is the path including the query, and Text is the body.</summary>
    public List<(string Url, string Text)> Posts { get; } = [];

    /// <summary>Responses wait until this event is set.</summary>
    public ManualResetEventSlim Answers { get; } = new(true);

    /// <summary>Whether each response is cut off before its last byte.</summary>
    public bool BreaksOff { get; init; }

    /// <summary>The maximum number of requests that were open at the same time.</summary>
    public int MaxConcurrentRequests { get; private set; }

    public void Dispose() => _listener.Close();

    private static void Start(Action work) => new Thread(() =>
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
        {
            // The test has ended.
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
            MaxConcurrentRequests = Math.Max(MaxConcurrentRequests, ++_open);
        }
        Answers.Wait(Patience.Milliseconds);
        lock (_lock) _open--;
        HttpListenerResponse response = context.Response;
        if (Files.TryGetValue(path, out byte[]? file))
        {
            response.ContentLength64 = file.Length;
            response.OutputStream.Write(file, 0, file.Length - (BreaksOff ? 1 : 0));
        }
        else response.StatusCode = 404;
        // Unlike Close(), Dispose() would reset the connection, and the client's next request could be lost.
        if (BreaksOff) response.Abort();
        else response.Close();
    }
}
