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
        var body = new byte[DataConverter.ReadInt(header, 0, true) - header.Length];
        if (body.Length > 0) client.Receive(body);
        switch (header[14], header[15])
        {
            case (1, 1):
                TeamPlayerInfo info = ProtocolUtil.Deserialize<TeamPlayerInfo>(body, body.Length, 150)!;
                var player = new FightPlayer { playerId = info.playerId, name = "Ann", roleType = 1, roleIndex = 1 };
                Send(1, 1, new RoomInitData { step = MatchStep.START, players = { player } });
                if (!_hasBattle) Send(1, 151, new FightInitData { matchId = 1, seed = 1, players = { player } });
                _hasBattle = true;
                break;
            case (3, 3): Send(3, 3, new LockstepNetConnectResponse { succ = true }); break;
            case (3, 4):
                Send(3, 4, new LockstepInitedFightResponse());
                Send(3, 155, new LockstepStartFightPush());
                Send(3, 150, new LockstepLockStepUpdatePush());
                break;
        }

        void Send(byte mainID, byte subID, ProtocolMessage message) =>
            client.Send(RelayClient.Bytes(mainID, subID, ProtocolUtil.Serialize(message, 1)!, DataConverter.ReadUInt(header, 8, true)));
    }
}
