using System.Collections.Generic;
using System.Linq;

namespace Game;

/// <summary>The lines that wait for the writer, oldest first. Whoever uses it holds the lock of the queue object.</summary>
public sealed class LogItemQueue
{
    private readonly Queue<LogItem> listWriteLogItems = new();
    private readonly LendingPool<LogItem> pool = new(() => new LogItem());

    public LogItemQueue() => pool.Fill(30);

    public void InsertBack(LogManager.LogType type, string msg, string tag, bool writeLog)
    {
        LogItem item = pool.Take();
        item.type = type;
        item.msg = msg;
        item.tag = tag;
        item.time = TimeUtil.GetDateString();
        item.writeLog = writeLog;
        listWriteLogItems.Enqueue(item);
    }

    /// <summary>The oldest line. It is back in the pool already: read it before the lock is released.</summary>
    public LogItem? RemoveFront()
    {
        if (!listWriteLogItems.TryDequeue(out LogItem? item)) return null;
        pool.GiveBack(item);
        return item;
    }

    public void Clear()
    {
        while (HasItem()) RemoveFront();
    }

    public int GetCount() => listWriteLogItems.Count;

    public LogItem GetItem(int nIndex) => listWriteLogItems.ElementAt(nIndex);

    public bool HasItem() => listWriteLogItems.Count > 0;
}
