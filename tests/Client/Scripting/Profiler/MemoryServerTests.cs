/*
 * Runs the memory profiler server inside an engine loop and talks to it over real loopback
 * sockets. The tests wait by stepping the loop until a condition holds, so that the server can
 * progress meanwhile. Device.Address decides where the server listens, so the constructor sets it
 * before a test starts one. Connect, TakeSnapshot and Receive play the part of the external tool.
 */
using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using Game;
using QVEngine.LuaProfiler;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the server that lets external tools inspect the memory used by the game's scripts.</summary>
public sealed class MemoryServerTests : IDisposable
{
    /// <summary>The server's port is fixed, so parallel test runs need different addresses.</summary>
    private static readonly IPAddress s_address = new([127, .. BitConverter.GetBytes(Environment.ProcessId)[..3]]);

    public MemoryServerTests() => Device.Address = s_address.ToString();

    /// <summary>
    /// Device.Address is static and would otherwise carry over into later tests.
    /// </summary>
    public void Dispose() => Device.Address = null;

    /// <summary>
    /// Drops packets of other types that arrive first, so a caller can't fetch them afterwards.
    /// </summary>
    private static DataPacket Receive(EngineLoop loop, SyncSocketConnection tool, MsgType type)
    {
        DataPacket? packet = null;
        loop.StepUntil(() => tool.GetOneMessage(out packet) && packet.MsgType == (int)type);
        return packet!;
    }

    private static SyncSocketConnection Connect(EngineLoop loop)
    {
        SyncSocketConnection tool = new() { Address = s_address, Port = LuaMemoryProfilerServer.Port };
        tool.StartConnect();
        loop.StepUntil(() => tool.Connected);
        return tool;
    }

    private static LuaMemSnapshot TakeSnapshot(EngineLoop loop, SyncSocketConnection tool)
    {
        DataPacket command = new();
        command.Serialize((int)MsgType.CtrlCmd, LuaMemCtrlCmd.SerializeToBytes(new() { CmdType = (int)CmdType.RequireSnapshot, Params = ["unused"] }));
        Assert.True(tool.Send(command));
        return LuaMemSnapshot.Deserialize(Receive(loop, tool, MsgType.MemorySnapshot).Body);
    }

    [Fact]
    public void A_memory_snapshot_contains_the_tables_that_scripts_have_created()
    {
        using GameRun game = new();
        using LogLines log = new();
        GameLog.OpenLuaMemoryProfiler();
        // Connecting before this line is logged could find no listener.
        game.Loop.StepUntil(() => log.Any(line => line.Contains($"Start Listen at {s_address}:50888")));
        // The second tool never asks for a snapshot. It must receive nothing but memory counts,
        // which shows that a snapshot goes only to the tool that requested it.
        SyncSocketConnection tool = Connect(game.Loop), other = Connect(game.Loop);
        int count = LuaMemCount.Deserialize(Receive(game.Loop, tool, MsgType.MemoryCount).Body).MemCount;
        Assert.InRange(count, 100, 200_000);
        Receive(game.Loop, other, MsgType.MemoryCount);

        game.Run("root = { cache = {} }");
        Assert.Null(HeapWalkTests.Find(TakeSnapshot(game.Loop, tool), "cache", "leak"));
        game.Run("root.cache.leak = { 1, 2, 3 }");
        Assert.NotNull(HeapWalkTests.Find(TakeSnapshot(game.Loop, tool), "cache", "leak"));
        while (other.GetOneMessage(out DataPacket? packet)) Assert.Equal((int)MsgType.MemoryCount, packet.MsgType);

        other.CloseConnection();
        Scene.FindAny("LuaMemProfilerServer")!.Destroy();
        // Sending is tried only once the log line has appeared, and must fail to show that the
        // tool's connection has ended too.
        game.Loop.StepUntil(() => log.Any(line => line.Contains("Close Listen")) && !tool.Send(new DataPacket()));
        // Gives a second close or a failed attempt to listen again time to reach the log.
        game.Frames(10);
        Assert.Single(log, line => line.Contains("Close Listen"));
        Assert.DoesNotContain(log, line => line.Contains("can't listen"));
        tool.CloseConnection();
    }

    [Fact]
    public void A_memory_profiler_that_reads_nothing_is_disconnected()
    {
        using GameRun game = new();
        GameLog.OpenLuaMemoryProfiler();
        using Socket tool = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveBufferSize = 4096, ReceiveTimeout = Patience.Milliseconds };
        game.Loop.StepUntil(() =>
        {
            try
            {
                tool.Connect(s_address, LuaMemoryProfilerServer.Port);
            }
            catch (SocketException)
            {
                // The server isn't listening yet.
            }
            return tool.Connected;
        });
        // Written out as bytes because this test uses a plain socket, which knows nothing of
        // DataPacket.
        byte[] command = [0, 0, 0, 6, 0, 0, 3, 232, 8, 1];
        // Makes the snapshots so large that six of them don't fit into the network buffers.
        game.Run("root = {} for i = 1, 50000 do root[i] = {} end");
        using LogLines log = new();
        // Nothing is read between the requests, so the replies pile up until the server's sending
        // times out.
        for (int i = 0; i < 6; i++) tool.Send(command);
        // The text depends on the system, so it is taken from an exception with the same error
        // code.
        string waitedTooLong = new SocketException((int)SocketError.TimedOut).Message;
        game.Loop.StepUntil(() => log.Any(line => line.EndsWith(waitedTooLong, StringComparison.Ordinal)));
        game.Frames(70);

        byte[] bytes = new byte[1 << 20];
        // Starts at 1 only to enter the loop. Data already buffered has to be read before the end
        // of the connection shows as 0 bytes or a reset. A receive timeout throws instead, because
        // it means that the connection is still open.
        int count = 1;
        while (count > 0) count = tool.Receive(bytes, SocketFlags.None, out SocketError error) is var got && error is SocketError.Success or SocketError.ConnectionReset ? got : throw new SocketException((int)error);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("no address")]
    public void A_memory_server_that_cannot_listen_on_its_address_logs_an_error(string? address)
    {
        // null selects the valid address, whose port is taken below. Assigning it to the parameter
        // as well puts it into the expected log text. The other case fails because its text is no
        // IP address.
        Device.Address = address ??= s_address.ToString();
        using TcpListener taken = new(s_address, LuaMemoryProfilerServer.Port);
        taken.Start();
        using EngineLoop loop = new(new NullBackend(), new EngineOptions());
        using LogLines log = new();
        new SceneObject("server").Add<LuaMemoryProfilerServer>();
        loop.StepUntil(() => log.Any(line => line.Contains($"can't listen at {address}:50888")));
    }
}
