using System.Collections.Generic;

namespace Game;

/// <summary>Log lines for reuse. Grows to the most lines that ever waited at once.</summary>
public sealed class LogItemPool
{
    private readonly Queue<LogItem> listFrees = new();
    private readonly HashSet<LogItem> listActives = [];

    public LogItemPool(int _initNum)
    {
        for (int i = 0; i < _initNum; i++) listFrees.Enqueue(new LogItem());
    }

    public LogItem GetLogItem()
    {
        if (!listFrees.TryDequeue(out LogItem? item)) item = new LogItem();
        listActives.Add(item);
        return item;
    }

    public void RecoveryLogItem(LogItem item)
    {
        if (listActives.Remove(item)) listFrees.Enqueue(item);
    }
}
