/*
 * Stores text records by key in a dictionary for lookup and in the inherited list for order. Add,
 * Remove and Clear change both collections, which must stay in step.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public sealed class KVMeta : BaseData, IConfigRecord
{
    public string key = "";
    public string? value;

    public void Read(ConfigRow row)
    {
        key = row.Text("key", "");
        value = row.Text("value");
    }
}

/// <summary>The game's texts. Unlike other records, they are identified by a key instead of a numeric ID.</summary>
public sealed class KVMetaManager : BaseDataManager<KVMeta>
{
    private readonly Dictionary<string, KVMeta> _byKey = [];

    public KVMeta? Get(string key) => _byKey.GetValueOrDefault(key);

    public override void Add(KVMeta obj)
    {
        // The first record with a key wins. A later duplicate enters neither collection.
        if (_byKey.TryAdd(obj.key, obj)) list.Add(obj);
    }

    /// <summary>
    /// Only logs an error and leaves both collections unchanged.
    /// </summary>
    public override void Insert(int index, KVMeta obj) => EngineLog.Write(LogKind.Error, "no implement");

    public override void Remove(KVMeta? obj)
    {
        if (obj != null && _byKey.Remove(obj.key)) list.Remove(obj);
    }

    public override void Clear()
    {
        _byKey.Clear();
        list.Clear();
    }
}
