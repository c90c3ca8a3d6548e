using System;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Game;

/// <summary>
/// Caches the IP addresses of servers, so that reconnecting needs no DNS lookup. A lookup may take seconds, and fails as long as the
/// network is down.
/// </summary>
public static class ServerNames
{
    private static readonly ConcurrentDictionary<string, IPAddress> s_known = [];

    /// <summary>The function that performs DNS lookups. Tests replace it.</summary>
    internal static Func<string, IPAddress[]> Ask { get; set; } = Dns.GetHostAddresses;

    /// <summary>
    /// Looks up a server's address, and blocks until the lookup is done. If it fails, returns the cached address, or throws if there is
    /// none.
    /// </summary>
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

    /// <summary>Returns the cached address of a server. If there is none yet, this blocks for a DNS lookup.</summary>
    public static IPAddress Find(string name) => s_known.GetOrAdd(name, Resolve);

    /// <summary>Returns a host's first IPv4 address, or its first IPv6 address if it has no IPv4 address.</summary>
    private static IPAddress Resolve(string name)
    {
        IPAddress[] found = Ask(name);
        return Array.Find(found, address => address.AddressFamily == AddressFamily.InterNetwork) ?? found[0];
    }
}
