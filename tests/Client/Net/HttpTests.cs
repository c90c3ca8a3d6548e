/*
 * Sends requests through NetHttpUtil, mostly to a local ContentServer, and checks callbacks,
 * received posts and log lines. Both callbacks append to _results, so a repeated or unexpected
 * call changes the string. Finish starts a request and steps the engine loop until a callback or a
 * new log line shows that it has ended.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class HttpTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());
    /// <summary>
    /// "/empty" exists but has no content, which is a different case from a path that isn't listed.
    /// </summary>
    private readonly ContentServer _server = new() { Files = { ["/x"] = "hello"u8.ToArray(), ["/empty"] = [] } };
    private readonly NetHttpUtil _http = new SceneObject("http").Add<NetHttpUtil>();
    private readonly LogLines _log = [];
    private string _results = "";

    public void Dispose()
    {
        _log.Dispose();
        _server.Dispose();
        _loop.Dispose();
    }

    /// <summary>
    /// "none" stands for null, so a missing text differs from an empty one.
    /// </summary>
    private void Succeeded(string? text) => _results += $"success {text ?? "none"}";

    private void Failed(string text) => _results += "failed " + text;

    private void Finish(Func<bool> start)
    {
        // Save the old results first: if the request fails immediately, its callback runs before start() returns.
        (string results, int lines) = (_results, _log.Count);
        Assert.True(start());
        // The log has to be watched too, because some failures call neither callback.
        _loop.StepUntil(() => _results != results || _log.Count > lines);
        _loop.Step(0.02f);
    }

    [Fact]
    public void A_POST_request_returns_the_text_of_the_response()
    {
        Finish(() => _http.HttpPost(_server.Url + "/x", "data"u8.ToArray(), Succeeded, Failed));
        Finish(() => _http.HttpPost(_server.Url + "/x", new Dictionary<string, string> { ["a b"] = "1&2" }, Succeeded, null));
        Assert.Equal("success hellosuccess hello", _results);
        // Form encoding turns the space into "+" and "&" into "%26", hence "1%262" for "1&2".
        Assert.Equal([("/x", "data"), ("/x", "a+b=1%262")], _server.Posts);
    }

    [Fact]
    public void Scripts_can_send_data_and_forms_over_HTTP()
    {
        using var lua = new LuaState();
        lua.Load("""
            local http, url, hear = ...
            http:HttpPost(url, "data", hear, nil)
            http:HttpPost(url, { name = "Ann" }, hear, nil)
            http:HttpPut(url, "data", hear, nil)
            """u8.ToArray(), "test.lua").Call(_http, _server.Url + "/x", (Http_ResponseSuccess)Succeeded);
        // The total length, 2 × 13 + 12 = 38 characters, is the same in whatever order the three
        // responses arrive.
        _loop.StepUntil(() => _results.Length >= 2 * "success hello".Length + "success none".Length);
        // Sorted, because the requests overlap and may reach the server in a different order.
        Assert.Equal(["data", "name=Ann"], _server.Posts.Select(post => post.Text).Order());
    }

    [Fact]
    public void A_PUT_request_counts_as_successful_even_if_the_server_returns_an_error()
    {
        Finish(() => _http.HttpPut(_server.Url + "/missing", [1], Succeeded, Failed));
        Assert.Equal("success none", _results);
    }

    [Fact]
    public void An_HTTP_request_to_a_local_file_fails()
    {
        Finish(() => _http.HttpPut("file:///tmp/x", [1], Succeeded, Failed));
        Assert.StartsWith("failed ", _results);
    }

    [Fact]
    public void Every_failed_HTTP_request_is_logged_once()
    {
        // Null data is refused at once: the method returns false and logs, but calls no callback,
        // so there is nothing to wait for.
        Assert.False(_http.HttpPut(_server.Url, null, Succeeded, Failed));
        Assert.False(_http.HttpPost(_server.Url, (byte[]?)null, Succeeded, Failed));
        // This request does start, but the empty response only leads to a log line.
        Finish(() => _http.HttpPost(_server.Url + "/empty", [1], Succeeded, Failed));
        Assert.Equal("", _results);
        Finish(() => _http.HttpPut("http://127.0.0.1:1/", [1], Succeeded, Failed));
        Assert.StartsWith("failed ", _results);
        // The last entry takes its error from the callback's text, since the wording of a
        // connection error isn't fixed.
        Assert.Equal(
            [
                "Net: NetHttpUtil.HttpPut: invalid http put, url or bytes data error!",
                "Net: NetHttpUtil.HttpPost: invalid http post, url or bytes data error!",
                "Net: HttpUtil.httpPost: http post is called failed, request hasn't been done or server back data is null !",
                "Net: NetHttpUtil.httpPut: http put is called failed, error: " + _results["failed ".Length..],
            ], _log);
    }
}
