// What the game needs of a KCP instance and the published functions don't offer. Compiled together with them into
// libkcp.so by tools/prepare.sh.
#include <string.h>
#include "ikcp.h"

void ikcp_setwritelog(ikcpcb *kcp, void (*writelog)(const char *log, ikcpcb *kcp, void *user)) { kcp->writelog = writelog; }

void ikcp_setlogmask(ikcpcb *kcp, int mask) { kcp->logmask = mask; }

void ikcp_setstream(ikcpcb *kcp, int stream) { kcp->stream = stream; }

// A field by its name; 0 for one that doesn't exist.
unsigned int ikcp_get(const ikcpcb *kcp, const char *name)
{
#define FIELD(field) if (strcmp(name, #field) == 0) return (unsigned int)kcp->field;
    FIELD(conv) FIELD(mtu) FIELD(mss) FIELD(state) FIELD(snd_una) FIELD(snd_nxt) FIELD(rcv_nxt)
    FIELD(rx_rttval) FIELD(rx_srtt) FIELD(rx_rto) FIELD(rx_minrto)
    FIELD(snd_wnd) FIELD(rcv_wnd) FIELD(rmt_wnd) FIELD(cwnd) FIELD(probe)
    FIELD(current) FIELD(interval) FIELD(ts_flush) FIELD(xmit)
    FIELD(nrcv_buf) FIELD(nsnd_buf) FIELD(nrcv_que) FIELD(nsnd_que)
    FIELD(nodelay) FIELD(updated) FIELD(ts_probe) FIELD(probe_wait) FIELD(dead_link) FIELD(incr)
    FIELD(ackcount) FIELD(ackblock) FIELD(fastresend) FIELD(nocwnd) FIELD(stream) FIELD(logmask)
    return 0;
}
