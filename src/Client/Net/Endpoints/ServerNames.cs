using System;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Game;

/// <summary>
/// The addresses of servers that were asked for. A name server may take seconds to answer, and on a dead line it never
/// does, so whoever comes back to a server goes to the address that it had.
/// </summary>
public static class ServerNames
{
    private static readonly ConcurrentDictionary<string, IPAddress> s_known = [];

    /// <summary>What asks a name server.</summary>
    internal static Func<string, IPAddress[]> Ask { get; set; } = Dns.GetHostAddresses;

    /// <summary>Waits for a name server, also where the address was known before. That stays if no answer comes.</summary>
    public static IPAddress LookUp(string name)
    {
        try
        {
            return s_known[name] = Resolve(name);
        }
        catch (SocketException) when (s_known.ContainsKey(name))
        {
            return s_known[name];
        }
    }

    /// <summary>The address as it is known. Only where nobody has asked for it before, this waits for a name server.</summary>
    public static IPAddress Find(string name) => s_known.GetOrAdd(name, Resolve);

    /// <summary>The first IPv4 address of a host, or its first IPv6 address when it has no other.</summary>
    private static IPAddress Resolve(string name)
    {
        IPAddress[] found = Ask(name);
        return Array.Find(found, address => address.AddressFamily == AddressFamily.InterNetwork) ?? found[0];
    }
}
