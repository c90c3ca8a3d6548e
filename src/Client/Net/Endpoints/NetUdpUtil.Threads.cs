using QVEngine;

namespace Game;

public partial class NetUdpUtil
{
    private const int ThreadEndMS = 1000;

    private sealed class ThreadSendFunc(NetUdpUtil util, NetUdp socket) : ThreadFunc("ThreadSend", util, ThreadEndMS)
    {
        public override void Run()
        {
            bool isFirst = true;
            while (!bQuit)
            {
                BufferItem? datagram;
                lock (util.bufferSend) datagram = bGivenUp ? null : util.bufferSend.PopFront();
                if (datagram == null)
                {
                    eventLock.WaitOne();
                    continue;
                }

                NetRuntimeStateType result = socket.Send(datagram.buf, datagram.len);
                if (result != NetRuntimeStateType.Success)
                {
                    lock (util._errors)
                    {
                        if (!bQuit) util.SetErrorSend(result);
                    }
                    eventLock.WaitOne();
                    continue;
                }
                lock (util.bufferSend)
                {
                    if (bGivenUp) return;
                    util.bufferSend.RemoveFront();
                }
                if (isFirst) util.SetIsSend();
                isFirst = false;
            }
        }
    }

    private sealed class ThreadReceiveFunc(NetUdpUtil util, NetUdp socket, Kcp kcp) : ThreadFunc("ThreadReceive", util, ThreadEndMS)
    {
        /// <summary>Milliseconds to wait after an error, so that a persistent error doesn't keep a CPU core busy.</summary>
        private const int PauseMS = 50;

        private readonly byte[] _datagram = new byte[1024];

        public override void Run()
        {
            // Wait until the first datagram has been sent. Before that, the socket has no port to receive on.
            eventLock.WaitOne();
            while (!bQuit)
            {
                int length = 0;
                NetRuntimeStateType result = socket.Receive(_datagram, ref length, 0, _datagram.Length);
                bool isReceived = result == NetRuntimeStateType.Success;
                if (bQuit) return;
                if (isReceived && !socket.IsFromServer()) continue;
                if (isReceived && length > 0)
                {
                    Take(length);
                    continue;
                }
                lock (util._errors)
                {
                    if (!bQuit) util.SetErrorReceive(result);
                }
                if (!isReceived) eventLock.WaitOne(PauseMS);
            }
        }

        /// <summary>Passes a datagram to KCP and queues all messages that it completes.</summary>
        private void Take(int length)
        {
            lock (kcp)
            {
                if (kcp.GetKcpcb() == 0) return;
                kcp.Input(_datagram, length);
            }
            while (Next() is { } message)
            {
                if (message.PckLen > 0 && message.ConvertBufToPacket(message.FinalBuf)) Received(message);
                else PacketPool.RecoveryPacket(message);
            }
        }

        private Packet? Next()
        {
            lock (kcp)
            {
                int size = kcp.GetKcpcb() == 0 ? -1 : kcp.PeekSize();
                if (size < 0) return null;
                Packet message = PacketPool.GetPacket();
                message.FinalBuf = PacketPool.GetBuf_FromBufPool(size);
                message.PckLen = kcp.Receive(message.FinalBuf, size);
                return message;
            }
        }
    }
}
