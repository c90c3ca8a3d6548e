using System.Threading;

namespace Game;

public partial class NetSocketUtil
{
    /// <summary>
    /// A send or receive thread of one connection. A thread that doesn't end in time is abandoned. It may keep running, but must no longer
    /// touch the queues and flags, because the next connection uses them.
    /// </summary>
    public abstract class ThreadFunc(string name, NetSocketUtil util, int waitMS)
    {
        protected readonly AutoResetEvent eventLock = new(false);
        protected volatile bool bQuit;
        /// <summary>
        /// Whether the thread was abandoned. An abandoned thread must not change the shared queues and flags. Before changing them, take
        /// their lock and check this.
        /// </summary>
        protected volatile bool bGivenUp;
        private Thread? _thread;

        public void Start()
        {
            _thread = new Thread(Run) { IsBackground = true, Name = name };
            _thread.Start();
        }

        public void SetEvent() => eventLock.Set();

        /// <summary>Signals the thread to end, without waiting for it.</summary>
        public void Quit()
        {
            bQuit = true;
            SetEvent();
        }

        public void ForceFinished()
        {
            Quit();
            bGivenUp = _thread?.Join(waitMS) == false;
            util.Log($"ThreadFunc: [{name}] {(bGivenUp ? "abort" : "quit")}!");
        }

        public abstract void Run();

        /// <summary>
        /// Queues a received packet for the main thread. If it is a response, first copies the callback of the request to it.
        /// </summary>
        protected void Received(Packet pck)
        {
            if (pck.SubID < NetConst.protocolPushPacketFlag)
            {
                Packet? request;
                lock (util.queueSendNeedReceive) request = bGivenUp ? null : util.queueSendNeedReceive.RemoveReceived(pck);
                if (request != null) PacketPool.RecoveryPacket(request);
            }
            else pck.PCK_CallBack = util.GetEventCallBack(pck.MainID, pck.SubID);

            lock (util.queueReceive)
            {
                if (!bGivenUp)
                {
                    util.queueReceive.InsertBack(pck);
                    return;
                }
            }
            PacketPool.RecoveryPacket(pck);
        }
    }
}
