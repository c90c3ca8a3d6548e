using System;
using System.Collections.Generic;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;
using System.Text;
using static QVEngine.LuaNative;
using static QVEngine.LuaProfiler.LuaHeapNative;

namespace QVEngine.LuaProfiler;

/// <summary>
/// Traverses the Lua heap depth-first and records every object. Doesn't use recursion, which could overflow the call stack. Instead, an
/// array and a Lua table store the "open" objects, whose contents are still being traversed.
/// </summary>
internal sealed unsafe class LuaHeapWalk(nint L, LuaMemSnapshot SS)
{
    /// <summary>Number of Lua stack slots that the traversal needs.</summary>
    private const int Room = 20;

    /// <summary>
    /// Coroutines with more stack slots in use than this are skipped. Near LuaJIT's limit of 65,500, reading a local may
    /// raise an error, which would crash the process.
    /// </summary>
    private const int MaxStackSlots = 60_000;

    /// <summary>Estimated number of objects per kilobyte of Lua memory, assuming that most objects are small tables.</summary>
    private const int ObjectsPerKilobyte = 10;

    /// <summary>Estimated .NET memory that the snapshot needs for each object.</summary>
    private const long BytesPerObject = 400;

    private static readonly byte[] s_definition = ">S\0"u8.ToArray(), s_frame = "Sl\0"u8.ToArray();

    private struct Open
    {
        public long ID;
        public int Type;

        /// <summary>Where to continue the traversal of the object. For a function, this is the number of the next upvalue.</summary>
        public int Step;
        public bool WeakKeys, WeakValues, HasKey;
        public OpenThread? Thread;
    }

    private sealed class OpenThread(LuaMemRecord record)
    {
        public readonly LuaMemRecord Record = record;
        public readonly StringBuilder Text = new();

        // The stack frame whose local variables are being visited: its level, debug information and source location.
        public int Level;
        public DebugRecord Frame;
        public string Place = "";
    }

    private readonly Dictionary<long, LuaMemRecord> _records = [];
    private readonly Dictionary<(long Object, long Parent), LuaMemRecord.ParentRec> _parents = [];

    // Warnings are only logged after the traversal, because a log listener may run a script that changes the heap.
    private readonly List<string> _warnings = [];
    private Open[] _open = new Open[64];
    private int _count;

    /// <summary>
    /// Stack index of a Lua table that keeps the objects being traversed. For each of them, it also stores the last key that was visited.
    /// </summary>
    private int _kept;
    private long _keptID;

    public void Run()
    {
        int top = lua_gettop(L);
        if (lua_checkstack(L, Room) == 0) throw new InvalidOperationException("The Lua stack has no room for a heap snapshot.");
        // Reserve capacity up front, because growing the collections repeatedly would trigger .NET garbage collections.
        int guess = lua_gc(L, Count, 0) * ObjectsPerKilobyte;
        _records.EnsureCapacity(guess);
        _parents.EnsureCapacity(2 * guess);
        // Suspend the .NET garbage collector. It would find nothing to free, and make the traversal take more than twice as long.
        bool isQuiet = HoldCollector(Math.Clamp(guess * BytesPerObject, 1L << 20, 200L << 20));
        bool collects = lua_gc(L, IsRunning, 0) != 0;
        // Stop Lua's garbage collector, because finalisers could modify tables that are being traversed.
        lua_gc(L, Stop, 0);
        try
        {
            lua_createtable(L, 0, 0);
            _kept = lua_gettop(L);
            _keptID = lua_topointer(L, _kept);
            lua_pushvalue(L, RegistryIndex);
            Visit(0, "[registry]");
            while (_count > 0)
            {
                if (!Continue(ref _open[_count - 1])) _open[--_count] = default;
            }
        }
        finally
        {
            lua_settop(L, top);
            if (collects) lua_gc(L, Restart, 0);
            if (isQuiet && GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        }
        foreach (string warning in _warnings) Log.LogWarning(warning);
    }

    private static bool HoldCollector(long bytes)
    {
        try
        {
            return GC.TryStartNoGCRegion(bytes);
        }
        catch (Exception e) when (e is ArgumentOutOfRangeException or InvalidOperationException)
        {
            // Garbage collection is already suspended, or the requested amount of memory is too large to suspend it. The snapshot still
            // works, but may take longer.
            return false;
        }
    }

    /// <summary>
    /// Pops a value. If it is an object, records that <paramref name="parent"/> refers to it. An object that hasn't been visited yet is
    /// also added to <see cref="_open"/>, so that it is traversed next.
    /// </summary>
    private void Visit(long parent, string desc)
    {
        long id = readobject(parent, desc);
        if (id == 0)
        {
            lua_settop(L, -2);
            return;
        }
        if (_count == _open.Length) Array.Resize(ref _open, 2 * _count);
        ref Open open = ref _open[_count++];
        open = new Open { ID = id, Type = lua_type(L, -1) };
        LuaMemRecord record = SS.Records![^1];
        if (open.Type == Function) record.Info = Definition();
        else if (open.Type == LuaNative.Thread) open.Thread = new OpenThread(record);
        lua_rawseti(L, _kept, 2 * _count - 1);
    }

    /// <summary>
    /// If the value on top of the stack is an object, records it and the reference from <paramref name="parent"/>. Returns the object's ID
    /// if it is new and must be traversed, otherwise 0.
    /// </summary>
    private long readobject(long parent, string desc)
    {
        int type = lua_type(L, -1);
        if (!needRead(type)) return 0;
        long id = lua_topointer(L, -1);
        if (id == _keptID) return 0;
        ref LuaMemRecord? record = ref CollectionsMarshal.GetValueRefOrAddDefault(_records, id, out bool isKnown);
        if (!isKnown)
        {
            record = new LuaMemRecord { ID = id, RecType = type };
            SS.AddRecord(record);
        }
        ref LuaMemRecord.ParentRec? entry = ref CollectionsMarshal.GetValueRefOrAddDefault(_parents, (id, parent), out bool refersAgain);
        if (refersAgain)
        {
            _warnings.Add($"LuaMemoryProfilerServer.readobject Repeat parent: {parent} {entry!.Desc}   {desc}");
            entry.Desc = desc;
            return 0;
        }
        record!.AddParent(parent, desc);
        entry = record.Parents![^1];
        return isKnown ? 0 : id;
    }

    private static bool needRead(int type) => type is >= Table and <= LuaNative.Thread;

    /// <summary>
    /// Continues the traversal of an object. Stops at the first reference to a new object, because that one is traversed next. Returns
    /// false if no references are left.
    /// </summary>
    private bool Continue(ref Open open)
    {
        lua_rawgeti(L, _kept, 2 * _count - 1);
        int self = lua_gettop(L), count = _count;
        bool goesOn = true;
        while (goesOn && _count == count)
        {
            goesOn = open.Type switch
            {
                Table => mark_table(ref open, self),
                Function => mark_function(ref open, self),
                Userdata => mark_userdata(ref open, self),
                _ => mark_thread(ref open, self),
            };
        }
        lua_settop(L, self - 1);
        return goesOn;
    }

    private bool mark_table(ref Open open, int self)
    {
        long id = open.ID;
        switch (open.Step)
        {
            case 0:
                open.Step = 1;
                if (lua_getmetatable(L, self) == 0) return true;
                LuaState.PushText(L, "__mode");
                lua_rawget(L, -2);
                if (lua_type(L, -1) == LuaNative.String)
                {
                    string mode = LuaState.TextAt(L, -1)!;
                    open.WeakKeys = mode.Contains('k');
                    open.WeakValues = mode.Contains('v');
                }
                lua_settop(L, -2);
                Visit(id, "[metatable]");
                return true;
            case 2:
                // The previous step has handled the value of a key-value pair. Now visit its key.
                open.Step = 1;
                lua_rawgeti(L, _kept, 2 * _count);
                Visit(id, "[key]");
                return true;
        }

        if (!open.HasKey) lua_pushnil(L);
        else lua_rawgeti(L, _kept, 2 * _count);
        // Find the next key-value pair that contains an object to record. Most pairs only contain numbers and strings.
        while (lua_next(L, self) != 0)
        {
            bool seesValue = !open.WeakValues && needRead(lua_type(L, -1)), seesKey = !open.WeakKeys && needRead(lua_type(L, -2));
            if (!seesValue && !seesKey)
            {
                lua_settop(L, -2);
                continue;
            }
            open.HasKey = true;
            if (seesKey) open.Step = 2;
            lua_pushvalue(L, -2);
            lua_rawseti(L, _kept, 2 * _count);
            if (seesValue) Visit(id, keystring(-2));
            lua_settop(L, self);
            return true;
        }
        return false;
    }

    private bool mark_function(ref Open open, int self)
    {
        int number = open.Step++;
        if (number == 0)
        {
            lua_getfenv(L, self);
            if (lua_type(L, -1) == Table) Visit(open.ID, "[environment]");
            else lua_settop(L, -2);
            return true;
        }
        nint name = lua_getupvalue(L, self, number);
        if (name == 0) return false;
        Visit(open.ID, TextOf(name) is { Length: > 0 } text ? text : "[upvalue]");
        return true;
    }

    private bool mark_userdata(ref Open open, int self)
    {
        switch (open.Step++)
        {
            case 0:
                if (lua_getmetatable(L, self) != 0) Visit(open.ID, "[metatable]");
                return true;
            case 1:
                lua_getfenv(L, self);
                Visit(open.ID, "[uservalue]");
                return true;
            default: return false;
        }
    }

    private bool mark_thread(ref Open open, int self)
    {
        nint state = lua_tothread(L, self);
        OpenThread thread = open.Thread!;
        if (open.Step == 0)
        {
            DebugRecord frame;
            if (lua_getstack(state, thread.Level, &frame) == 0)
            {
                thread.Record.Info = thread.Text.ToString();
                return false;
            }
            fixed (byte* what = s_frame) lua_getinfo(state, what, &frame);
            string source = SourceOf(&frame);
            thread.Text.Append(source);
            if (frame.CurrentLine >= 0) thread.Text.Append(CultureInfo.InvariantCulture, $":{frame.CurrentLine} ");
            thread.Place = $"{source}:{frame.CurrentLine}";
            thread.Frame = frame;
            open.Step = 1;
        }

        DebugRecord current = thread.Frame;
        nint name = HasRoom(state) ? lua_getlocal(state, &current, open.Step) : 0;
        if (name == 0)
        {
            thread.Level++;
            open.Step = 0;
            return true;
        }
        open.Step++;
        lua_xmove(state, L, 1);
        Visit(open.ID, $"{TextOf(name)} : {thread.Place}");
        return true;
    }

    private static bool HasRoom(nint thread)
    {
        DebugRecord innermost;
        if (lua_getstack(thread, 0, &innermost) == 0) return false;
        return (innermost.Frame & 0xFFFF) + lua_gettop(thread) < MaxStackSlots && lua_checkstack(thread, 1) != 0;
    }

    private string Definition()
    {
        if (lua_iscfunction(L, -1) != 0) return "C function";
        DebugRecord record;
        lua_pushvalue(L, -1);
        fixed (byte* what = s_definition) lua_getinfo(L, what, &record);
        return $"{SourceOf(&record)}:{record.LineDefined}";
    }

    private string keystring(int index)
    {
        int type = lua_type(L, index);
        return type switch
        {
            Nil => "[nil]",
            LuaNative.Boolean => lua_toboolean(L, index) != 0 ? "true" : "false",
            // Don't use lua_tolstring for numbers: it would convert the key on the stack to a string, and lua_next would no longer find it.
            Number => NumberText(lua_tonumber(L, index)),
            LuaNative.String => LuaState.TextAt(L, index)!,
            _ => $"[{TextOf(lua_typename(L, type))}:{(nuint)lua_topointer(L, index)}]",
        };
    }

    /// <summary>Formats a numeric key with six decimals. Integers, by far the most common, take a faster path.</summary>
    private static string NumberText(double number) => (int)number == number
        ? string.Create(CultureInfo.InvariantCulture, $"[{(int)number}.000000]")
        : string.Create(CultureInfo.InvariantCulture, $"[{number:F6}]");

    private static string SourceOf(DebugRecord* record) => TextOf((nint)record->ShortSource);

    private static string TextOf(nint text) => Marshal.PtrToStringUTF8(text) ?? "";
}
