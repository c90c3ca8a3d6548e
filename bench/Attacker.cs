using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Zorva.Tests;

/// <summary>
/// Base class of malicious clients. Attacks the relay in several ways, one after the other, from its own address and with limited
/// bandwidth.
/// </summary>
/// <param name="megabits">Upload bandwidth in Mbit/s.</param>
internal abstract class Attacker(int port, string address, double megabits = 50) : IDisposable
{
    private const double AttackSeconds = 5;

    private const int MaxConnections = 2000;

    private readonly double _lineBytes = megabits * 1_000_000 / 8;
    private readonly Stopwatch _line = Stopwatch.StartNew();
    private readonly List<IDisposable> _open = [];
    private double _sent;

    /// <summary>Set this to stop all malicious clients.</summary>
    public static volatile bool IsOver;

    public string Attack { get; private set; } = "begins";

    protected abstract (string Name, Action Once)[] Attacks { get; }

    public void Run()
    {
        for (int i = 0; !IsOver; i++)
        {
            (Attack, Action once) = Attacks[i % Attacks.Length];
            for (long end = Stopwatch.GetTimestamp() + (long)(AttackSeconds * Stopwatch.Frequency); !IsOver && Stopwatch.GetTimestamp() < end;)
            {
                try
                {
                    once();
                }
                catch (Exception e) when (e is SocketException or InvalidOperationException or ObjectDisposedException)
                {
                    // The relay has closed this connection.
                    Thread.Sleep(1);
                    Return();
                }
            }
            Dispose();
        }
    }

    public void Dispose()
    {
        _open.ForEach(static connection => connection.Dispose());
        _open.Clear();
    }

    /// <summary>Called after the relay has closed a connection. Override this if the attacks need a new one.</summary>
    protected virtual void Return() { }

    /// <summary>
    /// Limits the bandwidth: waits as long as it takes to send this many bytes, plus 60 bytes of headers per network packet.
    /// </summary>
    protected void Spend(int bytes)
    {
        _sent = Math.Max(_sent, (_line.Elapsed.TotalSeconds - 0.1) * _lineBytes) + bytes + 60 * (1 + bytes / 1400);
        while (_sent > _line.Elapsed.TotalSeconds * _lineBytes) Thread.Sleep(1);
    }

    /// <summary>Keeps a connection open until the current attack ends, or until there are too many newer ones.</summary>
    protected T Keep<T>(T connection) where T : IDisposable
    {
        if (_open.Count >= MaxConnections)
        {
            _open[0].Dispose();
            _open.RemoveAt(0);
        }
        _open.Add(connection);
        return connection;
    }

    /// <param name="from">Source address, if not the client's own.</param>
    protected RelayClient Connect(string? from = null) => Keep(new RelayClient(port, from ?? address));

    protected Socket OpenUdp()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
        socket.Connect(IPAddress.Loopback, port);
        return Keep(socket);
    }

    /// <summary>Corrupts the checksum of a packet.</summary>
    protected static byte[] Damage(byte[] packet)
    {
        packet[7]++;
        return packet;
    }

    protected static byte[] Repeat(byte[] packet, int times) => [.. Enumerable.Repeat(packet, times).SelectMany(static bytes => bytes)];
}
