using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Zorva.Tests;

/// <summary>Does to a relay what no client of the game would: one deed after the other, from an address and over a home line of its own.</summary>
/// <param name="megabits">What the line takes in a second.</param>
internal abstract class Hostile(int port, string address, double megabits = 50) : IDisposable
{
    private const double DeedSeconds = 5;

    private const int MostConnections = 2000;

    private readonly double _lineBytes = megabits * 1_000_000 / 8;
    private readonly Stopwatch _line = Stopwatch.StartNew();
    private readonly List<IDisposable> _open = [];
    private double _sent;

    /// <summary>Ends all of them.</summary>
    public static volatile bool IsOver;

    public string Deed { get; private set; } = "begins";

    protected abstract (string Name, Action Once)[] Deeds { get; }

    public void Run()
    {
        for (int i = 0; !IsOver; i++)
        {
            (Deed, Action once) = Deeds[i % Deeds.Length];
            for (long end = Stopwatch.GetTimestamp() + (long)(DeedSeconds * Stopwatch.Frequency); !IsOver && Stopwatch.GetTimestamp() < end;)
            {
                try
                {
                    once();
                }
                catch (Exception e) when (e is SocketException or InvalidOperationException or ObjectDisposedException)
                {
                    // The relay has cut this connection.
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

    /// <summary>Where a deed needs a connection of the game, it is made anew here.</summary>
    protected virtual void Return() { }

    /// <summary>Waits until the line has taken so many bytes. A packet of the network costs it 60 more.</summary>
    protected void Spend(int bytes)
    {
        _sent = Math.Max(_sent, (_line.Elapsed.TotalSeconds - 0.1) * _lineBytes) + bytes + 60 * (1 + bytes / 1400);
        while (_sent > _line.Elapsed.TotalSeconds * _lineBytes) Thread.Sleep(1);
    }

    /// <summary>Stays open until the deed is over.</summary>
    protected T Keep<T>(T connection) where T : IDisposable
    {
        if (_open.Count >= MostConnections)
        {
            _open[0].Dispose();
            _open.RemoveAt(0);
        }
        _open.Add(connection);
        return connection;
    }

    /// <param name="from">Another address than its own.</param>
    protected RelayClient Connect(string? from = null) => Keep(new RelayClient(port, from ?? address));

    protected Socket OpenUdp()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
        socket.Connect(IPAddress.Loopback, port);
        return Keep(socket);
    }

    /// <summary>A whole packet whose checksum is wrong.</summary>
    protected static byte[] Damage(byte[] packet)
    {
        packet[7]++;
        return packet;
    }

    protected static byte[] Repeat(byte[] packet, int times) => [.. Enumerable.Repeat(packet, times).SelectMany(static bytes => bytes)];
}
