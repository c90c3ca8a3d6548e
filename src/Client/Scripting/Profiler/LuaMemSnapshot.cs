using System;
using System.Collections.Generic;

namespace QVEngine.LuaProfiler;

/// <summary>A snapshot of the Lua heap. Its records are in the order in which the objects were found.</summary>
public sealed class LuaMemSnapshot : ProfilerMessage<LuaMemSnapshot>
{
    /// <summary>A search condition that matches the record with a given ID.</summary>
    public sealed class FindOP
    {
        public long FindID;

        public bool find(LuaMemRecord record) => record.ID == FindID;
    }

    public readonly FindOP findOP = new();

    public List<LuaMemRecord>? Records { get; set; } = [];

    public void AddRecord(LuaMemRecord? rec) => (Records ??= []).Add(rec ?? throw new NullReferenceException("Null LuaMemRecord"));

    public LuaMemRecord? GetRecord(long id)
    {
        findOP.FindID = id;
        return Records?.Find(findOP.find);
    }

    internal override void MakeLists() => Records ??= [];

    internal override void Write(ProfilerWriter writer) => writer.Messages(1, Records);

    internal override bool Read(int key, ProfilerReader reader)
    {
        if (key != 10) return false;
        Records!.Add(reader.Message<LuaMemRecord>());
        return true;
    }
}
