using System;
using System.Collections.Generic;

namespace QVEngine.LuaProfiler;

/// <summary>An object on the Lua heap and the objects that reference it.</summary>
public sealed class LuaMemRecord : ProfilerMessage<LuaMemRecord>
{
    public sealed class ParentRec : ProfilerMessage<ParentRec>
    {
        /// <summary>ID of the referencing object. 0 is the root.</summary>
        public long ID { get; set; }

        /// <summary>Describes the reference: a table key, or the name of an upvalue or local variable.</summary>
        public string? Desc { get; set; }

        internal override void Write(ProfilerWriter writer)
        {
            writer.Number(1, ID);
            writer.OptionalText(2, Desc);
        }

        internal override bool Read(int key, ProfilerReader reader)
        {
            switch (key)
            {
                case 8: ID = reader.Number(); return true;
                case 18: Desc = reader.Text(); return true;
                default: return false;
            }
        }
    }

    /// <summary>The object's address.</summary>
    public long ID { get; set; }

    /// <summary>Lua's type number: 5 table, 6 function, 7 userdata, 8 thread.</summary>
    public int RecType { get; set; }

    /// <summary>For a function, where it is defined. For a coroutine, its call stack.</summary>
    public string? Info { get; set; }
    public List<ParentRec>? Parents { get; set; } = [];

    public void AddParent(long id, string? desc)
    {
        if (id < 0) throw new IndexOutOfRangeException($"id is invalid {id}");
        (Parents ??= []).Add(new ParentRec { ID = id, Desc = desc });
    }

    public ParentRec? GetParent(long id) => Parents?.Find(parent => parent.ID == id);

    internal override void MakeLists() => Parents ??= [];

    internal override void Write(ProfilerWriter writer)
    {
        writer.Number(1, ID);
        writer.Number(2, RecType);
        writer.OptionalText(3, Info);
        writer.Messages(4, Parents);
    }

    internal override bool Read(int key, ProfilerReader reader)
    {
        switch (key)
        {
            case 8: ID = reader.Number(); return true;
            case 16: RecType = (int)reader.Number(); return true;
            case 26: Info = reader.Text(); return true;
            case 34: Parents!.Add(reader.Message<ParentRec>()); return true;
            default: return false;
        }
    }
}
