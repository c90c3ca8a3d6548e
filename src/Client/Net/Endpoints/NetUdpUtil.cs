namespace Game;

public partial class NetUdpUtil : NetBaseUtil
{
    public override bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv) => false;

    public override bool ReConnect(bool bClearPck) => false;

    public override void Close() { }

    public override bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack) => false;
}
