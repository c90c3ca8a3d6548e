using System.Threading;

namespace Game;

public partial class NetSocketUtil
{
    /// <summary>
    /// One thread of one connection. One that doesn't end in time is given up: it may run on, but leaves the queues and
    /// flags of the next connection alone.
    /// </summary>
    public abstract class ThreadFunc(string name, NetSocketUtil util, int waitMS)
    {
        protected readonly AutoResetEvent eventLock = new(false);
        protected volatile bool bQuit;
        /// <summary>Tested under the lock of whatever the thread touches.</summary>
        protected volatile bool bGivenUp;
        private Thread? _thread;

        public void Start()
        {
            _thread = new Thread(Run) { IsBackground = true, Name = name };
            _thread.Start();
        }

        /// <summary>Wakes the thread.</summary>
        public void SetEvent() => eventLock.Set();

        /// <summary>Asks the thread to end without waiting for it.</summary>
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

        /// <summary>Hands a received packet to the main thread, an answer with the callback of its request.</summary>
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
