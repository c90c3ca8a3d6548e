/*
 * Tests how GameUtil.SendNotification_StrInt passes a dictionary of numbers to the receiver and
 * then gives it back to the pool. The constructor prepares the static pool and an EngineSystem
 * whose receiver writes each notification as a line of text into _received, and Dispose takes both
 * away again.
 */
using System;
using System.Collections.Generic;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class NotificationTests : IDisposable
{
    private readonly List<string> _received = [];

    public NotificationTests()
    {
        GameMain.s_pool.Init();
        EngineSystem.s_ins = new EngineSystem { SendNotification = Receive };
    }

    public void Dispose()
    {
        EngineSystem.s_ins = null;
        GameMain.s_pool.Destroy();
    }

    private void Receive(object? sender)
    {
        var param = (GameNotificationParam)sender!;
        // Copies the values into text during the call, so the comparison doesn't depend on what
        // happens to the parameter object afterwards.
        _received.Add($"{param.name} {string.Join(',', param.listKeys)} {string.Join(',', param.listInts!)}");
    }

    [Fact]
    public void Scripts_receive_each_notification_with_only_its_own_values()
    {
        GameUtil.SendNotification_StrInt("first", new() { ["a"] = 1, ["b"] = 2 }, false);
        GameUtil.SendNotification_StrInt("second", new() { ["c"] = 3 }, false);
        // Without a dictionary both lists are empty, which leaves two spaces after the name.
        GameUtil.SendNotification_StrInt("third", null, true);
        Assert.Equal(["first a,b 1,2", "second c 3", "third  "], _received);
    }

    [Fact]
    public void After_a_notification_is_sent_its_dictionary_returns_to_the_pool()
    {
        StringIntDictionary body = new();
        // Without a name, nothing is sent and the dictionary doesn't get into the pool.
        GameUtil.SendNotification_StrInt("", body, true);
        Assert.NotSame(body, GameMain.s_pool.RetrieveStrIntDictionary());
        GameUtil.SendNotification_StrInt("sent", body, true);
        Assert.Same(body, GameMain.s_pool.RetrieveStrIntDictionary());
        Assert.Single(_received);
    }
}
