/*
 * Asks the native library for fields by name, so that C# needs no copy of the control block's
 * layout. The getters that use Get go through Live, and therefore throw InvalidOperationException
 * before CreateKcpcb succeeds and after Release. Values are read anew on each call, so hold the
 * session's lock across calls whose results are to be compared.
 */
namespace QVEngine;

// Reads the fields of KCP's control block, for diagnostics. The fields have the same names in the KCP library.
public partial class Kcp
{
    public uint Get_conv() => Get("conv");
    public uint Get_mtu() => Get("mtu");
    /// <summary>
    /// The MTU less the 24-byte segment header, for example 1376 for an MTU of 1400.
    /// </summary>
    public uint Get_mss() => Get("mss");
    public uint Get_state() => Get("state");
    public uint Get_snd_una() => Get("snd_una");
    /// <summary>
    /// Subtracting snd_una gives the span of sequence numbers in flight, even after a wraparound:
    /// unchecked, 2 - 0xFFFFFFFE is 4.
    /// </summary>
    public uint Get_snd_nxt() => Get("snd_nxt");
    public uint Get_rcv_nxt() => Get("rcv_nxt");
    public uint Get_rx_rttval() => Get("rx_rttval");
    public uint Get_rx_srtt() => Get("rx_srtt");
    public uint Get_rx_rto() => Get("rx_rto");
    public uint Get_rx_minrto() => Get("rx_minrto");
    public uint Get_snd_wnd() => Get("snd_wnd");
    public uint Get_rcv_wnd() => Get("rcv_wnd");
    public uint Get_rmt_wnd() => Get("rmt_wnd");
    public uint Get_cwnd() => Get("cwnd");
    public uint Get_probe() => Get("probe");
    public uint Get_current() => Get("current");
    public uint Get_interval() => Get("interval");
    public uint Get_ts_flush() => Get("ts_flush");
    public uint Get_xmit() => Get("xmit");
    public uint Get_nrcv_buf() => Get("nrcv_buf");
    public uint Get_nsnd_buf() => Get("nsnd_buf");
    public uint Get_nrcv_que() => Get("nrcv_que");
    public uint Get_nsnd_que() => Get("nsnd_que");
    public uint Get_nodelay() => Get("nodelay");
    public uint Get_updated() => Get("updated");
    public uint Get_ts_probe() => Get("ts_probe");
    public uint Get_probe_wait() => Get("probe_wait");
    public uint Get_dead_link() => Get("dead_link");
    public uint Get_incr() => Get("incr");
    public uint Get_ackcount() => Get("ackcount");
    public uint Get_ackblock() => Get("ackblock");
    /// <summary>
    /// ikcp_get returns unsigned values, so the cast restores the sign: unchecked, 0xFFFFFFFF
    /// becomes -1.
    /// </summary>
    public int Get_fastresend() => (int)Get("fastresend");
    public int Get_nocwnd() => (int)Get("nocwnd");
    public int Get_stream() => (int)Get("stream");
    public int Get_logmask() => (int)Get("logmask");

    // Always 0, because the published KCP library doesn't have these two fields.
    public uint Get_sn_current() => 0;
    public uint Get_rtt_current() => 0;

    private uint Get(string name) => ikcp_get(Live, name);
}
