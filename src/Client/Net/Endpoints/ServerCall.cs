using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;

namespace Game;

public enum ServerAnswer
{
    /// <summary>Still trying to connect.</summary>
    Awaited,
    /// <summary>The server accepts connections.</summary>
    Here,
    /// <summary>The server refused the connection or didn't respond in time.</summary>
    Nobody,
    /// <summary>The host name can't be resolved.</summary>
    UnknownName,
}

/// <summary>
/// Checks in the background whether a server is reachable. Do this before connecting through <see cref="NetBaseUtil"/>, which blocks
/// the game until the server responds or the connection times out.
/// </summary>
public sealed class ServerCall(string name, int port)
{
    /// <summary>The timeout in milliseconds. TCP retransmits a lost SYN after one second, so this allows for one retry.</summary>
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
