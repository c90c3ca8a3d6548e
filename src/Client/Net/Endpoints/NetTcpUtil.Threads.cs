using System;

namespace Game;

public partial class NetTcpUtil
{
    private const int ThreadEndMS = 500;

    private sealed class ThreadSendFunc(NetTcpUtil util, NetTcp socket) : ThreadFunc("ThreadSend", util, ThreadEndMS)
    {
        public override void Run()
        {
            while (!bQuit)
            {
                Packet? pck;
                lock (util.queueSend) pck = bGivenUp ? null : util.queueSend.PopFront();
                if (pck == null || !socket.IsConnected || !Send(pck)) eventLock.WaitOne();
            }
        }

        private bool Send(Packet pck)
        {
            // Register the request before sending it: the response may arrive, and release the packet, before Send returns.
            bool isRequest = pck.PCK_CallBack != null;
            if (isRequest)
            {
                lock (util.queueSendNeedReceive)
                {
                    if (bGivenUp) return false;
                    util.queueSendNeedReceive.InsertBack(pck);
                }
            }
            NetRuntimeStateType result = socket.Send(pck.FinalBuf, pck.PckLen);
            if (result != NetRuntimeStateType.Success)
            {
                if (isRequest)
                {
                    lock (util.queueSendNeedReceive)
                    {
                        if (!bGivenUp) util.queueSendNeedReceive.RemoveReceived(pck);
                    }
                }
                lock (util._errors)
                {
                    if (!bQuit) util.SetErrorSend(result);
                }
                return false;
            }
            lock (util.queueSend)
            {
                if (bGivenUp) return false;
                util.queueSend.RemoveFront();
            }
            if (!isRequest) PacketPool.RecoveryPacket(pck);
            return true;
        }
    }

    private sealed class ThreadReceiveFunc(NetTcpUtil util, NetTcp socket) : ThreadFunc("ThreadReceive", util, ThreadEndMS)
    {
        private readonly byte[] _header = new byte[NetConst.protocolPacketLen];

        public override void Run()
        {
            while (!bQuit)
            {
                if (Read() is not { } failure) continue;
                lock (util._errors)
                {
                    if (!bQuit) util.SetErrorReceive(NetRuntimeStateType.FatalError, "NetTcpUtil: ThreadReceiveFunc: " + failure);
                }
                // After a failure, the stream may be out of sync. Read nothing more, and wait until the connection is closed.
                eventLock.WaitOne();
            }
        }

        /// <summary>
        /// Reads one packet into the receive queue. Returns an error message if the stream is no longer usable, otherwise null.
        /// </summary>
        private string? Read()
        {
            if (Fill(_header, 0, _header.Length) > 0) return "Connect is closed !";
            int length = DataConverter.ReadInt(_header, 0, true);
            if (length is < NetConst.protocolHeaderLength or > NetConst.protocolMaxPacketSize || !_header.AsSpan(4).SequenceEqual(NetConst.protocolFlagData))
                return $"Receive invalid packet, header len: {length}, flag: {_header[4]}{_header[5]}";

            byte[] buf = PacketPool.GetBuf_FromBufPool(length);
            _header.CopyTo(buf, 0);
            int left = Fill(buf, _header.Length, length);
            if (left > 0)
            {
                PacketPool.RecoveryBuf_ToBufPool(buf);
                return $"Receive data failed, whole data: {length}, data left: {left}";
            }

            Packet pck = PacketPool.GetPacket();
            pck.PckLen = length;
            if (pck.ConvertBufToPacket(buf)) Received(pck);
            else PacketPool.RecoveryPacket(pck);
            return null;
        }

        /// <summary>
        /// Fills the buffer up to <paramref name="end"/>. Returns the number of missing bytes: 0 unless the stream ended early.
        /// </summary>
        private int Fill(byte[] buf, int from, int end)
        {
            int count = 0;
            while (from < end && socket.Receive(buf, ref count, from, end - from) == NetRuntimeStateType.Success && count > 0) from += count;
            return end - from;
        }
    }
}
