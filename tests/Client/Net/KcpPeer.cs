using System;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

/// <summary>The server side of a KCP session. Only sends and receives when a test calls its methods.</summary>
internal sealed class KcpPeer : IDisposable
{
    private readonly Kcp _kcp = new();
    private readonly byte[] _buf = new byte[70_000];
    private EndPoint _client = new IPEndPoint(IPAddress.Any, 0);

    public readonly Socket Socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    public readonly List<byte[]> Messages = [];

    /// <summary>Called for each datagram to the client. Returns false to simulate the loss of the datagram.</summary>
    public Func<bool> Arrives = () => true;

    public KcpPeer()
    {
        SkipWithoutKcp();
        Socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        Assert.True(_kcp.CreateKcpcb(10001, Send, _ => { }, (_, _) => { }));
        _kcp.SetMtu(512);
        _kcp.SetWndSize(128, 128);
        _kcp.SetNodelay(1, 20, 2, 1);
    }

    public int Port => ((IPEndPoint)Socket.LocalEndPoint!).Port;

    public EndPoint Client => _client;

    /// <summary>Skips the test if the KCP library is missing. On CI, where it must be installed, the test fails instead.</summary>
    public static void SkipWithoutKcp()
    {
        if (Environment.GetEnvironmentVariable("CI") == "true") Assert.True(Kcp.IsInstalled, Kcp.MissingText);
        else Assert.SkipUnless(Kcp.IsInstalled, Kcp.MissingText);
    }

    public void Step()
    {
        while (Socket.Available > 0)
        {
            int length = Socket.ReceiveFrom(_buf, ref _client);
            _kcp.Input(_buf, length);
        }
        while (_kcp.PeekSize() >= 0) Messages.Add(_buf[.._kcp.Receive(_buf, _buf.Length)]);
        _kcp.Update((uint)Environment.TickCount64);
    }

    public void Send(byte[] message)
    {
        Assert.True(_kcp.Send(message, message.Length) >= 0);
        _kcp.Flush();
    }

    public void Dispose()
    {
        _kcp.Release();
        Socket.Dispose();
    }

    private int Send(byte[] datagram, int length)
    {
        if (Arrives()) Socket.SendTo(datagram, length, SocketFlags.None, _client);
        return length;
    }
}
