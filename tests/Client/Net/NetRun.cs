using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Runtime.CompilerServices;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A network client in a scene. Records everything that the client reports.</summary>
internal sealed class NetRun<T> : IDisposable where T : NetBaseUtil, new()
{
    public readonly EngineLoop Loop = new(new NullBackend(), new EngineOptions());
    public readonly T Net;
    public readonly List<string> Results = [];
    public readonly List<string> Packets = [];

    /// <summary>Called for each result, right after it was recorded.</summary>
    public Action? OnResult;

    public NetRun()
    {
        Net = new SceneObject("net").Add<T>();
        Net.AddEventCSFilter(3, 150);
        Net.SetEventCSCallBack(pck => Take("battle", pck));
        Net.SetEventLuaCallBack(pck => Take("scripts", pck));
    }

    public bool Connect(int port, string host = "127.0.0.1") => Net.Connect(7, "test", host, port, RecordResult, 10001);

    /// <summary>Records a packet: its receiver, its IDs and its body.</summary>
    public void Take(string receiver, Packet pck) => Packets.Add($"{receiver} {pck.MainID}.{pck.SubID} {Convert.ToHexString(pck.ProtoBuf!, 0, pck.ProtoLen)}");

    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string expected = "") => Loop.StepUntil(condition, delta: 0.02f, expected);

    /// <summary>Measures how many milliseconds it takes to close a connection. Returns the best of five tries.</summary>
    public long TimeToClose(Action connect) => Enumerable.Range(0, 5).Min(_ =>
    {
        connect();
        Stopwatch clock = Stopwatch.StartNew();
        Net.Close();
        return clock.ElapsedMilliseconds;
    });

    public void Dispose() => Loop.Dispose();

    private void RecordResult(NetStateType type, NetOpStateType opState, NetRuntimeStateType runtimeType, int mainID, int subID)
    {
        Results.Add($"{opState} {runtimeType} {mainID}.{subID}");
        OnResult?.Invoke();
    }
}
