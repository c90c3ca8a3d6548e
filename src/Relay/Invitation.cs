using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Zorva.Relay;

/// <summary>Tells whoever starts a relay who can come, and what his friends type.</summary>
internal static class Invitation
{
    /// <summary>Clients know it by themselves.</summary>
    public const int UsualPort = 7710;

    /// <summary>
    /// A new word that is easy to say, one of 300 million. Who guesses from a thousand addresses at once, as often as
    /// <see cref="Password"/> lets him, needs eleven days for half of them.
    /// </summary>
    public static string MakeUpPassword()
    {
        string word = "";
        for (int i = 0; i < 5; i++) word += RandomNumberGenerator.GetString("bdflmnrstv", 1) + RandomNumberGenerator.GetString("aeiou", 1);
        return word;
    }

    public static string Write(RelayOptions options, int port)
    {
        string behind = port == UsualPort ? "" : $":{port}", password = options.Password.Length == 0 ? "" : $" --password {Quote(options.Password)}";
        return options.IsOpen
            ? $"""
              Friends type: ./play --as NAME --server {FindAddress()}{behind}{password}
              Those outside this house name your router's address, and the router must pass port {port} on to this machine, for TCP and UDP.
              """
            : $"""
              Only players on this machine get in: ./play --as NAME{(behind == "" ? "" : " --server 127.0.0.1" + behind)}{password}
              For friends on others start ./relay --open
              """;
    }

    /// <summary>As a shell takes it.</summary>
    private static string Quote(string word) => word.All(char.IsLetterOrDigit) ? word : $"'{word.Replace("'", @"'\''")}'";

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
