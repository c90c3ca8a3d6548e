using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Zorva.Engine;

namespace Zorva.Relay;

/// <summary>Creates the text that the relay prints when it starts: who can join, and with which command.</summary>
internal static class Invitation
{
    /// <summary>The port that clients use if none is given.</summary>
    public const int DefaultPort = 7710;

    /// <summary>
    /// Generates a password that is easy to say aloud. There are 300 million possible passwords. At the rate that <see cref="Password"/>
    /// allows, an attacker with a thousand addresses needs eleven days to try half of the passwords.
    /// </summary>
    public static string GeneratePassword()
    {
        string word = "";
        for (int i = 0; i < 5; i++) word += RandomNumberGenerator.GetString("bdflmnrstv", 1) + RandomNumberGenerator.GetString("aeiou", 1);
        return word;
    }

    public static string Write(RelayOptions options, int port)
    {
        string suffix = port == DefaultPort ? "" : $":{port}", password = options.Password.Length == 0 ? "" : $" --password {Quote(options.Password)}";
        return options.IsOpen
            ? $"""
              Friends join with: ./play --as NAME --server {FindAddress()}{suffix}{password}
              Friends outside your local network use your public IP address instead. Your router must forward port {port} (TCP and UDP) to this machine.
              On this machine, join with: ./play{(suffix == "" ? "" : " --server 127.0.0.1" + suffix)}{(options.IsPasswordGenerated ? "" : password)}
              Then choose "Play together" in the menu.
              """
            : $"""
              Only players on this machine can join: ./play --as NAME{(suffix == "" ? "" : " --server 127.0.0.1" + suffix)}{password}
              To let friends join from other machines, restart the relay with --open
              """;
    }

    /// <summary>Quotes a word for the shell, if necessary.</summary>
    private static string Quote(string word) => word.All(char.IsLetterOrDigit) ? word : $"'{word.Replace("'", @"'\''")}'";

    /// <summary>Returns this machine's address on the network interface that leads to the internet.</summary>
    private static string FindAddress()
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            // Connecting a UDP socket only selects a route; nothing is sent.
            socket.Connect(new IPAddress([192, 0, 2, 1]), DefaultPort);
            return ((IPEndPoint)socket.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException)
        {
            // Without a route to the internet, use the address of any network interface. There may be none yet.
            return IPAddress.IsLoopback(IPAddress.Parse(Device.Address)) ? "HOST" : Device.Address;
        }
    }
}
