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
    private readonly ContentServer _server = new() { Files = { ["/x"] = "hello"u8.ToArray(), ["/empty"] = [] } };
    private readonly NetHttpUtil _http = new SceneObject("http").Add<NetHttpUtil>();
    private readonly LogLines _log = [];
    private string _heard = "";

    public void Dispose()
    {
        _log.Dispose();
        _server.Dispose();
        _loop.Dispose();
    }

    private void Succeeded(string? text) => _heard += $"success {text ?? "none"}";

    private void Failed(string text) => _heard += "failed " + text;

    // A request that fails at once is answered before its call returns.
    private void Finish(Func<bool> start)
    {
        (string heard, int lines) = (_heard, _log.Count);
        Assert.True(start());
        _loop.StepUntil(() => _heard != heard || _log.Count > lines);
        _loop.Step(0.02f);
    }

    [Fact]
    public void A_post_brings_back_the_answers_text()
    {
        Finish(() => _http.HttpPost(_server.Url + "/x", "data"u8.ToArray(), Succeeded, Failed));
        Finish(() => _http.HttpPost(_server.Url + "/x", new Dictionary<string, string> { ["a b"] = "1&2" }, Succeeded, null));
        Assert.Equal("success hellosuccess hello", _heard);
        Assert.Equal([("/x", "data"), ("/x", "a+b=1%262")], _server.Posts);
    }

    [Fact]
    public void Scripts_post_bytes_and_forms()
    {
        using var lua = new LuaState();
        lua.Load("""
            local http, url, hear = ...
            http:HttpPost(url, "data", hear, nil)
            http:HttpPost(url, { name = "Ann" }, hear, nil)
            http:HttpPut(url, "data", hear, nil)
            """u8.ToArray(), "test.lua").Call(_http, _server.Url + "/x", (Http_ResponseSuccess)Succeeded);
        _loop.StepUntil(() => _heard.Length >= 2 * "success hello".Length + "success none".Length);
        Assert.Equal(["data", "name=Ann"], _server.Posts.Select(post => post.Text).Order());
    }

    [Fact]
    public void A_put_succeeds_with_any_answer()
    {
        Finish(() => _http.HttpPut(_server.Url + "/missing", [1], Succeeded, Failed));
        Assert.Equal("success none", _heard);
    }

    [Fact]
    public void Nothing_can_be_sent_to_a_file()
    {
        Finish(() => _http.HttpPut("file:///tmp/x", [1], Succeeded, Failed));
        Assert.StartsWith("failed ", _heard);
    }

    [Fact]
    public void Failures_are_told_once_and_an_empty_answer_to_a_post_reaches_nobody()
    {
        Assert.False(_http.HttpPut(_server.Url, null, Succeeded, Failed));
        Assert.False(_http.HttpPost(_server.Url, (byte[]?)null, Succeeded, Failed));
        Finish(() => _http.HttpPost(_server.Url + "/empty", [1], Succeeded, Failed));
        Assert.Equal("", _heard);
        Finish(() => _http.HttpPut("http://127.0.0.1:1/", [1], Succeeded, Failed));
        Assert.StartsWith("failed ", _heard);
        Assert.Equal(
            [
                "Net: NetHttpUtil.HttpPut: invalid http put, url or bytes data error!",
                "Net: NetHttpUtil.HttpPost: invalid http post, url or bytes data error!",
                "Net: HttpUtil.httpPost: http post is called failed, request hasn't been done or server back data is null !",
                "Net: NetHttpUtil.httpPut: http put is called failed, error: " + _heard["failed ".Length..],
            ], _log);
    }
}
