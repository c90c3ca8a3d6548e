/*
 * Tests the Kcp wrapper without a network, because each datagram goes to a delegate that the test
 * supplies. Flushing calls that delegate before Send returns, so results can be checked
 * immediately.
 */
using System;
using System.Text;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public class KcpTests
{
    public KcpTests() => KcpPeer.SkipWithoutKcp();

    private static Kcp Create(Kcp_send send, Kcp_log? log = null)
    {
        var kcp = new Kcp();
        Assert.True(kcp.CreateKcpcb(7, send, log ?? (_ => { }), (_, _) => { }));
        kcp.SetNodelay(1, 20, 2, 1);
        // KCP ignores a flush until it has been updated once.
        kcp.Update(1);
        return kcp;
    }

    private static void Send(Kcp kcp, int length)
    {
        kcp.Send(new byte[length], length);
        kcp.Flush();
    }

    [Theory]
    [InlineData(1023, 1023)]
    [InlineData(1024, 0)]
    public void A_KCP_datagram_has_at_most_1023_bytes(int mtu, int sent)
    {
        int taken = 0, after = -1;
        Kcp kcp = Create((buffer, len) =>
        {
            // Reads the byte just behind the datagram, which must exist and be zero. The initial
            // -1 remains if nothing is sent.
            after = buffer[len];
            return taken = len;
        });
        kcp.SetMtu(mtu);
        // The KCP header takes 24 bytes, so this payload fills exactly one datagram.
        Send(kcp, mtu - 24);
        kcp.Release();
        Assert.Equal((sent, sent == 0 ? -1 : 0), (taken, after));
    }

    [Fact]
    public void KCP_writes_log_lines_only_if_logging_is_enabled()
    {
        int live = Kcp.LiveCount;
        string log = "";
        // The exception must not escape from Send.
        Kcp kcp = Create((_, len) => throw new InvalidOperationException("ends here"), text => log += Encoding.ASCII.GetString(text).TrimEnd('\0'));
        kcp.SetLogMask(0xFFFFFF);
        Assert.Equal(live + 1, Kcp.LiveCount);
        Send(kcp, 10);
        Assert.Equal("", log);
        Kcp.s_bLogNetProtocol = true;
        Send(kcp, 10);
        Kcp.s_bLogNetProtocol = false;
        // 10 bytes of data plus the 24-byte header.
        Assert.Contains("[RO] 34 bytes", log);

        Assert.Equal((7u, 1400u, 2u, 2, 0xFFFFFF), (kcp.Get_conv(), kcp.Get_mtu(), kcp.Get_snd_nxt(), kcp.Get_fastresend(), kcp.Get_logmask()));
        kcp.Release();
        // A second release must not lower LiveCount again.
        kcp.Release();
        Assert.Equal(live, Kcp.LiveCount);
        // A script may still have a reference to the released object.
        Assert.Throws<InvalidOperationException>(() => kcp.Get_rx_srtt());
        Assert.Throws<InvalidOperationException>(() => kcp.Update(1));
    }
}
