using System.Net;
using System.Net.Sockets;

namespace Zorva.Relay;

/// <summary>Tells whoever starts a relay who can come, and what his friends type.</summary>
internal static class Invitation
{
    /// <summary>Clients know it by themselves.</summary>
    public const int UsualPort = 7710;

    public static string Write(bool isOpen, int port)
    {
        string behind = port == UsualPort ? "" : $":{port}";
        return isOpen
            ? $"""
              Friends type: ./play --as NAME --server {FindAddress()}{behind}
              Those outside this house name your router's address, and the router must pass port {port} on to this machine, for TCP and UDP.
              """
            : $"""
              Only players on this machine get in: ./play --as NAME{(behind == "" ? "" : " --server 127.0.0.1" + behind)}
              For friends on others start ./relay --open
              """;
    }

    /// <summary>This machine's own where its way out begins.</summary>
    private static string FindAddress()
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            // A datagram's socket only chooses its way: nothing is sent.
            socket.Connect(new IPAddress([192, 0, 2, 1]), UsualPort);
            return ((IPEndPoint)socket.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException)
        {
            return "ADDRESS";
        }
    }
}
