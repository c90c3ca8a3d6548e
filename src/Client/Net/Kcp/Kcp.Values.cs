namespace QVEngine;

/// <summary>The state of an instance, for looking into it: see the published control block.</summary>
public partial class Kcp
{
    public uint Get_conv() => ikcp_get(kcp, "conv");
    public uint Get_mtu() => ikcp_get(kcp, "mtu");
    public uint Get_mss() => ikcp_get(kcp, "mss");
    public uint Get_state() => ikcp_get(kcp, "state");
    public uint Get_snd_una() => ikcp_get(kcp, "snd_una");
    public uint Get_snd_nxt() => ikcp_get(kcp, "snd_nxt");
    public uint Get_rcv_nxt() => ikcp_get(kcp, "rcv_nxt");
    public uint Get_rx_rttval() => ikcp_get(kcp, "rx_rttval");
    public uint Get_rx_srtt() => ikcp_get(kcp, "rx_srtt");
    public uint Get_rx_rto() => ikcp_get(kcp, "rx_rto");
    public uint Get_rx_minrto() => ikcp_get(kcp, "rx_minrto");
    public uint Get_snd_wnd() => ikcp_get(kcp, "snd_wnd");
    public uint Get_rcv_wnd() => ikcp_get(kcp, "rcv_wnd");
    public uint Get_rmt_wnd() => ikcp_get(kcp, "rmt_wnd");
    public uint Get_cwnd() => ikcp_get(kcp, "cwnd");
    public uint Get_probe() => ikcp_get(kcp, "probe");
    public uint Get_current() => ikcp_get(kcp, "current");
    public uint Get_interval() => ikcp_get(kcp, "interval");
    public uint Get_ts_flush() => ikcp_get(kcp, "ts_flush");
    public uint Get_xmit() => ikcp_get(kcp, "xmit");
    public uint Get_nrcv_buf() => ikcp_get(kcp, "nrcv_buf");
    public uint Get_nsnd_buf() => ikcp_get(kcp, "nsnd_buf");
    public uint Get_nrcv_que() => ikcp_get(kcp, "nrcv_que");
    public uint Get_nsnd_que() => ikcp_get(kcp, "nsnd_que");
    public uint Get_nodelay() => ikcp_get(kcp, "nodelay");
    public uint Get_updated() => ikcp_get(kcp, "updated");
    public uint Get_ts_probe() => ikcp_get(kcp, "ts_probe");
    public uint Get_probe_wait() => ikcp_get(kcp, "probe_wait");
    public uint Get_dead_link() => ikcp_get(kcp, "dead_link");
    public uint Get_incr() => ikcp_get(kcp, "incr");
    public uint Get_ackcount() => ikcp_get(kcp, "ackcount");
    public uint Get_ackblock() => ikcp_get(kcp, "ackblock");
    public int Get_fastresend() => (int)ikcp_get(kcp, "fastresend");
    public int Get_nocwnd() => (int)ikcp_get(kcp, "nocwnd");
    public int Get_stream() => (int)ikcp_get(kcp, "stream");
    public int Get_logmask() => (int)ikcp_get(kcp, "logmask");

    // The published KCP doesn't keep these two.
    public uint Get_sn_current() => 0;
    public uint Get_rtt_current() => 0;
}
