using System;
using System.Collections.Generic;
using System.Net.Sockets;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;

namespace Zorva.Tests;

/// <summary>Ann, whose packets reach a relay altered. When one costs her the connection she comes back.</summary>
internal sealed class RelayRubbish(int port)
{
    private const int MostUnderWay = 100;

    private static readonly byte[] s_who = ProtocolUtil.Serialize(new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }, 1)!;
    private static readonly byte[] s_join = ProtocolUtil.Serialize(new TeamPlayerInfo { playerId = "Ann", playerName = "Ann", roleId = 1 }, 1)!;

    private readonly AlteredPackets _packets = new(1,
        ProtocolUtil.Serialize(RelayFriend.Moves(100, 5, 1, 2, 3), 1)!,
        ProtocolUtil.Serialize(new LockstepGetLockStepNotify { nextStep = 3 }, 1)!,
        s_who);
    private readonly byte[] _heard = new byte[100_000];
    private int _sent;

    /// <summary>Sends so many on one connection. Over UDP one may bring it to a standstill: returns how many went out.</summary>
    public int Send(int count, bool isUdp) => isUdp ? SendOverUdp(count) : SendOverTcp(count);

    /// <summary>Ends with bytes that are no packet at all.</summary>
    private int SendOverTcp(int count)
    {
        using RelayFriend ann = Persist(() => RelayFriend.Join(port, "Ann"));
        RelayFriend fights = Persist(() => RelayFriend.Fight(port, "Ann"));
        for (int i = 0; i <= count; i++)
        {
            try
            {
                fights.Send(i < count ? Next() : [1, 2, 3, 4, 5, 6, 7, 8]);
                fights.Drain(_heard);
            }
            catch (SocketException)
            {
                // Another connection has taken the player's place, as a packet asked for.
                fights.Dispose();
                fights = Persist(() => RelayFriend.Fight(port, "Ann"));
            }
        }
        fights.Dispose();
        return count;
    }

    /// <summary>Each is a message of KCP, followed by an altered datagram of those that went out before.</summary>
    private int SendOverUdp(int count)
    {
        using RelayFriend ann = Persist(() => RelayFriend.Join(port, "Ann"));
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
        Say(RelayFriend.Bytes(3, 3, s_who));
        int sent = 0;
        for (; sent < count && Arrive(); sent++)
        {
            Say(Next());
            byte[] datagram = _packets.Cut([.. datagrams[sent * 7 % datagrams.Count]]);
            // Behind the conversation's number, or KCP looks no further.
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
                while (socket.Available > 0) kcp.Input(_heard, socket.Client.Receive(_heard));
                while (kcp.PeekSize() >= 0) kcp.Receive(_heard, _heard.Length);
                if (kcp.Get_nsnd_buf() + kcp.Get_nsnd_que() < MostUnderWay) return true;
                Thread.Sleep(1);
                kcp.Update((uint)Environment.TickCount64);
            }
            return false;
        }
    }

    /// <summary>Packets that are still under way may take the place of a new connection too.</summary>
    public static RelayFriend Persist(Func<RelayFriend> connect)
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
        return RelayFriend.Bytes(1, 1, join);
    }
}
