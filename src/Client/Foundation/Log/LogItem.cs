namespace Game;

public sealed class LogItem
{
    private static readonly string[] s_TypeNames = [":[I]:", ":[W]:", ":[E]:"];

    public LogManager.LogType type;
    public string msg = "";
    public string tag = "";
    /// <summary>When the line was logged, which may be before it is written.</summary>
    public string time = "";
    /// <summary>False for a line that only the console shows.</summary>
    public bool writeLog;

    public LogItem() { }

    public LogItem(LogManager.LogType _type, string _msg, string _tag, string _time)
    {
        type = _type;
        msg = _msg;
        tag = _tag;
        time = _time;
    }

    public string GetMsgLine() => time + s_TypeNames[(int)type] + tag + msg;
}
