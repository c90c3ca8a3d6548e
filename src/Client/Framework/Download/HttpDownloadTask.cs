/*
 * Fetches a URL into a temporary file and moves that file over the target once it is complete.
 * ThreadFunc prepares the folder and calls DownloadFile until an attempt succeeds or the attempts
 * run out. DownloadFile lets Receive stream the body to disk, then checks the hash and moves the
 * file. The worker thread publishes byte count, error and result through volatile fields, which
 * other threads can poll meanwhile.
 */
using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.IO;
using System.Net;
using System.Net.Http;
using System.Threading;

namespace QVEngine;

/// <summary>
/// Downloads one file on a worker thread. An existing file is replaced only after the download is complete and its MD5 has been
/// checked.
/// </summary>
public sealed class HttpDownloadTask(string internelURL, string localFilePath, string? MD5, int filesize, string? internetProxy) : AsynTask
{
    // One HTTP client per proxy, so that downloads reuse open connections.
    private static readonly ConcurrentDictionary<string, HttpClient> s_clients = new();

    /// <summary>
    /// Only the worker thread writes this, so the += in Receive needs no lock.
    /// </summary>
    private volatile int _downloadSize;
    private volatile string? _error;
    private volatile bool _success;

    public string URL { get; } = internelURL;
    public string FileName { get; } = localFilePath;

    /// <summary>The expected MD5, in the format of <see cref="FileUtil.GetMD5(string)"/>. If empty, the MD5 isn't checked.</summary>
    public string? MD5 { get; } = MD5;

    /// <summary>The expected size, used only to calculate the progress.</summary>
    public int FileSize { get; } = filesize;

    /// <summary>The number of bytes received so far. Restarts at 0 when a failed download is retried.</summary>
    public int DownloadSize => _downloadSize;
    public int Processbytes => _downloadSize;
    /// <summary>
    /// Receiving 1024 of 4096 bytes gives 0.25. The value exceeds 1 if the body is larger than
    /// FileSize.
    /// </summary>
    public float Process => FileSize == 0 ? 0 : (float)_downloadSize / FileSize;
    public bool Success => _success;
    public string? Error => _error;

    /// <summary>
    /// The proxy is fixed when a client is created, so it serves as the key. The client's own
    /// timeout is off because Receive sets the limits through its cancellation token.
    /// </summary>
    private HttpClient Client => s_clients.GetOrAdd(internetProxy ?? "", static proxy => new HttpClient(new SocketsHttpHandler
    {
        UseProxy = proxy.Length > 0,
        Proxy = proxy.Length > 0 ? new WebProxy(proxy, BypassOnLocal: true) : null,
        AutomaticDecompression = EngineConfig.Web_GZip ? DecompressionMethods.GZip | DecompressionMethods.Deflate : DecompressionMethods.None,
    })
    { Timeout = Timeout.InfiniteTimeSpan });

    private string Temporary => FileName + EngineConfig.Tmp_File_Suffix;

    protected override void ThreadFunc()
    {
        if (!FileUtil.CreateDirectory(Temporary))
        {
            Log.LogError(_error = "Can Not Create Directory For " + FileName);
            return;
        }
        // The count includes the first attempt: with 3, the file is requested at most three times,
        // without a pause in between.
        for (int attempt = 0; attempt < EngineConfig.Web_Retry_Count; attempt++)
        {
            if (!DownloadFile()) continue;
            // Cleared before _success is set, so a thread that sees Success no longer finds the
            // error of an earlier attempt.
            _error = null;
            _success = true;
            return;
        }
        Log.LogError(_error = $"Failed UnKnown Download {FileName} at {URL}");
    }

    private bool DownloadFile()
    {
        _downloadSize = 0;
        int thread = Environment.CurrentManagedThreadId;
        Stopwatch clock = Stopwatch.StartNew();
        Log.LogInfo($"Thread {thread} Request Download File From {URL}");
        try
        {
            using (FileStream file = new(Temporary, FileMode.Create, FileAccess.ReadWrite, FileShare.ReadWrite))
            {
                Receive(file);
                // Receive leaves the position at the end, but the hash has to cover the file from
                // its first byte.
                file.Position = 0;
                if (!string.IsNullOrEmpty(MD5) && FileUtil.GetMD5(file) != MD5)
                {
                    Log.LogWarning(_error = $"Check Md5 {Temporary} Failed from {URL}");
                    return false;
                }
                // Forces the content to disk before the move, so that a crash is less likely to
                // leave a damaged file under the final name.
                file.Flush(flushToDisk: true);
            }
            double received = clock.Elapsed.TotalMilliseconds;
            File.Move(Temporary, FileName, overwrite: true);
            Log.LogInfo($"Thread {thread} Success Download Size {FileSize}/{_downloadSize} in Time {clock.Elapsed.TotalMilliseconds:N1}/{received:N1} ms. File at {FileName}");
            return true;
        }
        catch (Exception e)
        {
            Log.LogWarning(_error = $"Http Download {URL} Failed for {e}");
            return false;
        }
    }

    private void Receive(Stream file)
    {
        using CancellationTokenSource timeout = new(EngineConfig.Web_Response_TimeOut);
        using HttpRequestMessage request = new(HttpMethod.Get, URL);
        using HttpResponseMessage answer = Client.Send(request, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
        answer.EnsureSuccessStatusCode();
        using Stream body = answer.Content.ReadAsStream(timeout.Token);
        byte[] buffer = new byte[EngineConfig.Web_Buffer_Size];
        while (true)
        {
            // Restarts the limit for each read, so a slow download may take any total time as long
            // as data keeps arriving.
            timeout.CancelAfter(EngineConfig.Web_ReadWrite_TimeOut);
            int count = body.ReadAsync(buffer, timeout.Token).AsTask().GetAwaiter().GetResult();
            if (count == 0) return;
            file.Write(buffer, 0, count);
            _downloadSize += count;
        }
    }
}
