using System;
using System.Collections.Generic;
using System.IO;
using System.Net.Http;
using System.Text;
using System.Threading;
using System.Threading.Tasks;

namespace Zorva.Engine;

/// <summary>
/// Sends an HTTP request or loads a local file, in the background. A download with an HTTP error status fails and sets <see cref="Error"/>.
/// An upload succeeds with any response. Disposing a running request cancels it.
/// </summary>
public sealed class UrlRequest : Wait, IDisposable
{
    // Created on first use, because the game often loads only local files.
    private static readonly Lazy<HttpClient> s_client = new(static () => new() { Timeout = TimeSpan.FromSeconds(100) });

    private readonly CancellationTokenSource _abandon = new();
    private readonly Task<(byte[]? Bytes, string Error)> _transfer;

    private UrlRequest(string url, HttpMethod method, HttpContent? body)
    {
        Url = url;
        _transfer = Task.Run(() => Transfer(url, method, body, _abandon.Token));
    }

    public string Url { get; }

    public override bool IsDone => _transfer.IsCompleted;

    /// <summary>The error message. Empty while the request is running and if it has succeeded.</summary>
    public string Error => IsDone ? _transfer.Result.Error : "";

    public byte[]? Bytes => IsDone ? _transfer.Result.Bytes : null;

    public string Text => Bytes is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>Opens the downloaded data as a bundle. Returns null if it isn't a valid bundle.</summary>
    public Bundle? ToBundle() => Bytes is { } bytes ? Bundle.FromBytes(bytes) : null;

    public static UrlRequest Get(string url) => new(url, HttpMethod.Get, null);

    public static UrlRequest Send(string method, string url, byte[] body, string? contentType = null)
    {
        ByteArrayContent content = new(body);
        if (contentType != null) content.Headers.TryAddWithoutValidation("Content-Type", contentType);
        return new UrlRequest(url, HttpMethod.Parse(method), content);
    }

    /// <summary>Sends the fields form-encoded (application/x-www-form-urlencoded).</summary>
    public static UrlRequest PostForm(string url, IEnumerable<KeyValuePair<string, string>> fields) =>
        new(url, HttpMethod.Post, new FormUrlEncodedContent(fields));

    public void Dispose() => _abandon.Cancel();

    private static async Task<(byte[]?, string)> Transfer(string url, HttpMethod method, HttpContent? body, CancellationToken abandoned)
    {
        try
        {
            if (method == HttpMethod.Get && FileUrl.IsFile(url)) return (File.ReadAllBytes(FileUrl.ToPath(url)), "");
            using HttpRequestMessage request = new(method, url) { Content = body };
            using HttpResponseMessage answer = await s_client.Value.SendAsync(request, abandoned);
            if (method == HttpMethod.Get) answer.EnsureSuccessStatusCode();
            return (await answer.Content.ReadAsByteArrayAsync(abandoned), "");
        }
        catch (Exception e)
        {
            return (null, e.Message.Length > 0 ? e.Message : e.GetType().Name);
        }
    }
}
