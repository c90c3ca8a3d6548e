using System;
using System.Collections.Generic;
using System.Net.Sockets;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;

namespace Zorva.Tests;

/// <summary>Sends randomly altered packets to a relay as the player Ann, and reconnects whenever the relay closes the connection.</summary>
internal sealed class MalformedTraffic(int port)
{
    private const int MaxInFlight = 100;

    private static readonly byte[] s_who = ProtocolUtil.Serialize(new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }, 1)!;
    private static readonly byte[] s_join = ProtocolUtil.Serialize(new TeamPlayerInfo { playerId = "Ann", playerName = "Ann", roleId = 1 }, 1)!;

    private readonly AlteredPackets _packets = new(1,
        ProtocolUtil.Serialize(RelayClient.Moves(100, 5, 1, 2, 3), 1)!,
        ProtocolUtil.Serialize(new LockstepGetLockStepNotify { nextStep = 3 }, 1)!,
        s_who);
    private readonly byte[] _received = new byte[100_000];
    private int _sent;

    /// <summary>Sends altered packets and returns how many. Over UDP, it stops early if an altered packet stalls the session.</summary>
    public int Send(int count, bool isUdp) => isUdp ? SendOverUdp(count) : SendOverTcp(count);

    /// <summary>Sends altered packets, and finally bytes that aren't a packet at all.</summary>
    private int SendOverTcp(int count)
    {
        using RelayClient ann = Persist(() => RelayClient.Join(port, "Ann"));
        RelayClient fights = Persist(() => RelayClient.Fight(port, "Ann"));
        for (int i = 0; i <= count; i++)
        {
            try
            {
                fights.Send(i < count ? Next() : [1, 2, 3, 4, 5, 6, 7, 8]);
                fights.Drain(_received);
            }
            catch (SocketException)
            {
                // The relay has closed the connection because of an altered packet.
                fights.Dispose();
                fights = Persist(() => RelayClient.Fight(port, "Ann"));
            }
        }
        fights.Dispose();
        return count;
    }

    /// <summary>Sends each altered packet over KCP, followed by an altered copy of an earlier datagram.</summary>
    private int SendOverUdp(int count)
    {
        using RelayClient ann = Persist(() => RelayClient.Join(port, "Ann"));
        using var socket = new UdpClient("127.0.0.1", port);
        List<byte[]> datagrams = [];
        var kcp = new Kcp();
        kcp.CreateKcpcb(10001, (datagram, length) =>
        {
            datagrams.Add(datagram[..length]);
            return socket.Send(datagram, length);
        }, static _ => { }, static (_, _) => { });
        kcp.SetMtu(512);
        kcp.SetNodelay(1, 20, 2, 1);
        Say(RelayClient.Bytes(LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST, s_who));
        int sent = 0;
        for (; sent < count && Arrive(); sent++)
        {
            Say(Next());
            byte[] datagram = _packets.Cut([.. datagrams[sent * 7 % datagrams.Count]]);
            // Don't alter the session number in the first 4 bytes, or the datagram wouldn't reach this session.
            _packets.Alter(datagram.AsSpan(Math.Min(datagram.Length, 4)));
            socket.Send(datagram);
        }
        kcp.Release();
        return sent;

        void Say(byte[] packet)
        {
            kcp.Send(packet, packet.Length);
            kcp.Update((uint)Environment.TickCount64);
            kcp.Flush();
        }

        bool Arrive()
        {
            for (int tries = 0; tries < 300; tries++)
            {
                while (socket.Available > 0) kcp.Input(_received, socket.Client.Receive(_received));
                while (kcp.PeekSize() >= 0) kcp.Receive(_received, _received.Length);
                if (kcp.Get_nsnd_buf() + kcp.Get_nsnd_que() < MaxInFlight) return true;
                Thread.Sleep(1);
                kcp.Update((uint)Environment.TickCount64);
            }
            return false;
        }
    }

    /// <summary>
    /// Connects, with retries. An altered packet can make the relay reject Ann for a while, as if she had started the game a second time.
    /// </summary>
    public static RelayClient Persist(Func<RelayClient> connect)
    {
        for (int tries = 0; ; tries++)
        {
            try
            {
                return connect();
            }
            catch (Exception e) when (tries < 20 && e is SocketException or InvalidOperationException)
            {
            }
        }
    }

    private byte[] Next()
    {
        if (++_sent % 10 != 0) return _packets.Next();
        byte[] join = _packets.Cut([.. s_join]);
        _packets.Alter(join);
        return RelayClient.Bytes(RoomSubCommand.JOIN, join);
    }
}
