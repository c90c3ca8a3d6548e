/*
 * Acts as the server side of an online battle over loopback TCP, far enough for a client to enter
 * a fight and then wait in vain for the next frame. It has no thread of its own: the test calls
 * Serve again and again, and requests stay unanswered between calls. Serve passes each readable
 * connection to Answer, which reads one request and writes the replies to the same socket.
 */
using System;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>A relay for one player that responds to every request, but never sends more than one logic frame.</summary>
internal sealed class StuckRelay : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly List<Socket> _clients = [];
    private bool _hasBattle;

    public StuckRelay() => _listener.Start();

    public string Address => _listener.LocalEndpoint.ToString()!;

    /// <summary>Accepts new connections and responds to all received requests.</summary>
    public void Serve()
    {
        while (_listener.Pending()) _clients.Add(_listener.AcceptSocket());
        // Checking Available first keeps a silent client from blocking the loop in Receive.
        foreach (Socket client in _clients)
        {
            while (client.Available > 0) Answer(client);
        }
    }

    public void Dispose()
    {
        _clients.ForEach(static client => client.Dispose());
        _listener.Dispose();
    }

    private void Answer(Socket client)
    {
        var header = new byte[16];
        client.Receive(header);
        // The length at the start of the header counts the header too: 20 means a body of 4 bytes,
        // and 16 means none, so the second read is skipped.
        var body = new byte[DataConverter.ReadInt(header, 0, true) - header.Length];
        if (body.Length > 0) client.Receive(body);
        if (header[14] == (int)RoomCommand.ROOM_MAIN)
        {
            TeamPlayerInfo info = ProtocolUtil.Deserialize<TeamPlayerInfo>(body, body.Length, 150)!;
            var player = new FightPlayer { playerId = info.playerId, name = "Ann", roleType = 1, roleIndex = 1 };
            Send(RoomSubCommand.JOIN, new RoomInitData { step = MatchStep.START, players = { player } });
            // The battle is announced once; a later room request gets only the JOIN reply.
            if (!_hasBattle) Send(RoomSubCommand.FIGHT, new FightInitData { matchId = 1, seed = 1, players = { player } });
            _hasBattle = true;
            return;
        }
        var request = (LockstepSubCommand)header[15];
        if (request == LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST) Send(request, new LockstepNetConnectResponse { succ = true });
        if (request != LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST) return;
        Send(request, new LockstepInitedFightResponse());
        Send(LockstepSubCommand.LOCKSTEP_SUB_START_FIGHT_PUSH, new LockstepStartFightPush());
        Send(LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH, new LockstepLockStepUpdatePush());

        void Send(Enum command, ProtocolMessage message) =>
            client.Send(RelayClient.Bytes(command, ProtocolUtil.Serialize(message, 1)!, DataConverter.ReadUInt(header, 8, true)));
    }
}
