using System;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Zorva.Engine;

namespace QVEngine.LuaProfiler;

/// <summary>TCP server for memory profiling tools. Sends them Lua's memory use and heap snapshots.</summary>
public sealed partial class LuaMemoryProfilerServer : Behaviour
{
    public const int Port = 50888;
    private const int Backlog = 10;

    // Only accessed while holding a lock on the list, because the listening thread adds clients.
    private readonly LinkedList<SyncSocketConnection> m_Clients = [];
    private Socket? m_Server;
    private int m_port;
    private string m_ip = "";
    private volatile bool m_NeedClose;

    private static LuaState? Scripts => EngineSystem.Instance?.LuaScriptManager?.MainLuaState;

    protected override void OnStart()
    {
        m_port = Port;
        m_ip = Device.Address;
        ThreadPool.QueueUserWorkItem(AsynListen);
        Run(BroadcastMemCount());
    }

    protected override void OnUpdate()
    {
        foreach (SyncSocketConnection client in Clients())
        {
            while (client.GetOneMessage(out DataPacket? packet))
            {
                if (packet.MsgType == (int)MsgType.CtrlCmd) ExcuteCmd(LuaMemCtrlCmd.Deserialize(packet.Body), client);
            }
        }
    }

    protected override void OnDestroy()
    {
        m_NeedClose = true;
        lock (m_Clients)
        {
            foreach (SyncSocketConnection client in m_Clients) client.CloseConnection();
            m_Clients.Clear();
        }
        CloseServer();
    }

    /// <summary>Accepts clients until the server is closed. Blocks the calling thread.</summary>
    public void AsynListen(object? state)
    {
        try
        {
            IPEndPoint place = new(IPAddress.Parse(m_ip), m_port);
            Socket server = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            m_Server = server;
            server.Bind(place);
            server.Listen(Backlog);
            Log.LogInfo($"LuaMemoryProfilerServer Start Listen at {m_ip}:{m_port}");
            while (!m_NeedClose) Accept(server.Accept());
        }
        catch (Exception e)
        {
            // Don't log the exception that the pending Accept throws when the server is closed.
            if (!m_NeedClose) Log.LogError($"LuaMemoryProfilerServer can't listen at {m_ip}:{m_port}: {e.Message}");
        }
        CloseServer();
    }

    public void ExcuteCmd(LuaMemCtrlCmd cmd, SyncSocketConnection client)
    {
        if (cmd.CmdType == (int)CmdType.RequireSnapshot && Snapshot() is { } snapshot) client.Send(EncodeSnapshot(snapshot));
    }

    public static DataPacket EncodeMemoryCountMsg(int memCount) => Pack(MsgType.MemoryCount, LuaMemCount.SerializeToBytes(new LuaMemCount { MemCount = memCount }));

    public static DataPacket EncodeSnapshot(LuaMemSnapshot SS) => Pack(MsgType.MemorySnapshot, LuaMemSnapshot.SerializeToBytes(SS));

    private static DataPacket Pack(MsgType type, byte[] body)
    {
        DataPacket packet = new();
        packet.Serialize((int)type, body);
        return packet;
    }

    private void Accept(Socket accepted)
    {
        lock (m_Clients)
        {
            SyncSocketConnection client = new();
            client.StartAccept(accepted);
            m_Clients.AddLast(client);
            // The server may have been closed while this client was connecting.
            if (m_NeedClose) client.CloseConnection();
        }
    }

    /// <summary>Returns a copy of the client list, so that the lock isn't held during slow commands.</summary>
    private SyncSocketConnection[] Clients()
    {
        lock (m_Clients) return m_Clients.Count == 0 ? [] : [.. m_Clients];
    }

    public IEnumerator<Wait?> BroadcastMemCount()
    {
        while (true)
        {
            if (Scripts is { IsClosed: false } scripts) SendMemCount(scripts);
            yield return Wait.Seconds(1);
        }
    }

    private void SendMemCount(LuaState scripts)
    {
        SyncSocketConnection[] clients = Clients();
        if (clients.Length == 0) return;
        DataPacket packet = EncodeMemoryCountMsg(LuaHeapNative.lua_gc(scripts.Stack, LuaHeapNative.Count, 0));
        foreach (SyncSocketConnection client in clients)
        {
            if (client.Send(packet)) continue;
            lock (m_Clients) m_Clients.Remove(client);
            client.CloseConnection();
        }
    }

    /// <summary>Closes the listening socket. Can be called from several threads at once.</summary>
    private void CloseServer()
    {
        if (Interlocked.Exchange(ref m_Server, null) is not { } server) return;
        server.Close();
        Log.LogInfo("LuaMemoryProfilerServer Close Listen");
    }
}
