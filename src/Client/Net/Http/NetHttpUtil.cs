using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Receives the response body as text, or null after a PUT request.</summary>
public delegate void Http_ResponseSuccess(string? strData);

public delegate void Http_ResponseFailed(string strMSG);

/// <summary>
/// Sends HTTP requests. The success callback is called for responses with any status code. An empty response to a POST request is only
/// logged, without calling a callback. The methods return false if the data is null.
/// </summary>
public sealed class NetHttpUtil : Behaviour
{
    public bool HttpPost(string url, byte[]? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed)
    {
        if (data == null) return Refuse("HttpPost: invalid http post");
        Run(httpPost(UrlRequest.Send("POST", url, data), funcSuccess, funcFailed));
        return true;
    }

    /// <summary>Sends the fields form-encoded (application/x-www-form-urlencoded).</summary>
    public bool HttpPost(string url, Dictionary<string, string>? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed)
    {
        if (data == null) return Refuse("HttpPost: invalid http post");
        Run(httpPost(UrlRequest.PostForm(url, data), funcSuccess, funcFailed));
        return true;
    }

    public bool HttpPut(string url, byte[]? data, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed)
    {
        if (data == null) return Refuse("HttpPut: invalid http put");
        Run(httpPut(UrlRequest.Send("PUT", url, data), funcSuccess, funcFailed));
        return true;
    }

    private static IEnumerator<Wait?> httpPost(UrlRequest request, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed)
    {
        using UrlRequest _ = request;
        while (!request.IsDone) yield return null;
        if (request.Error.Length > 0)
        {
            funcFailed?.Invoke(request.Error);
            LogError("NetHttpUtil.httpPost: http post is called failed, error: " + request.Error);
        }
        else if (request.Text is { Length: > 0 } text) funcSuccess?.Invoke(text);
        else LogError("HttpUtil.httpPost: http post is called failed, request hasn't been done or server back data is null !");
    }

    private static IEnumerator<Wait?> httpPut(UrlRequest request, Http_ResponseSuccess? funcSuccess, Http_ResponseFailed? funcFailed)
    {
        using UrlRequest _ = request;
        while (!request.IsDone) yield return null;
        if (request.Error.Length > 0)
        {
            funcFailed?.Invoke(request.Error);
            LogError("NetHttpUtil.httpPut: http put is called failed, error: " + request.Error);
        }
        else funcSuccess?.Invoke(null);
    }

    private static bool Refuse(string reason)
    {
        LogError($"NetHttpUtil.{reason}, url or bytes data error!");
        return false;
    }

    private static void LogError(string text) => GameUtil.LogError("Net: " + text, GameUtil.CHANNEL_NET, true);
}
