using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Game;

public enum ServerAnswer
{
    /// <summary>It may still come.</summary>
    Awaited,
    Here,
    Nobody,
    /// <summary>Nobody knows the server's name.</summary>
    UnknownName,
}

/// <summary>
/// Finds out beside the game whether a server can be reached. An endpoint holds the game up while it connects, and where
/// nobody is, for all the time that it may wait.
/// </summary>
public sealed class ServerCall(string name, int port)
{
    /// <summary>A greeting that got lost is repeated after a second.</summary>
    private const int Milliseconds = 2500;

    private readonly Task<ServerAnswer> _answer = Task.Run(() => Call(name, port));

    public ServerAnswer Answer => _answer.IsCompleted ? _answer.Result : ServerAnswer.Awaited;

    private static async Task<ServerAnswer> Call(string name, int port)
    {
        try
        {
            IPAddress address = ServerNames.LookUp(name);
            using var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
            using var patience = new CancellationTokenSource(Milliseconds);
            await socket.ConnectAsync(address, port, patience.Token);
            return ServerAnswer.Here;
        }
        catch (Exception e) when (e is SocketException or ArgumentException or OperationCanceledException)
        {
            GameUtil.LogInfo($"Net: {name}:{port} doesn't answer: {e.Message}", GameUtil.CHANNEL_NET, true);
            return e is ArgumentException or SocketException { SocketErrorCode: SocketError.HostNotFound or SocketError.NoData }
                ? ServerAnswer.UnknownName : ServerAnswer.Nobody;
        }
    }
}
