/*
 * Runs small Lua scripts and checks what LuaHeapWalk records about the objects they leave behind.
 * Walk runs a script in the test's own Lua state and returns the filled snapshot; Find then
 * follows named references from the global "root", so a script must store there whatever a path
 * should reach. xUnit creates an instance for each test case, so no script sees the globals of
 * another.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using QVEngine;
using QVEngine.LuaProfiler;
using Xunit;

namespace Zorva.Tests;

public sealed class HeapWalkTests : IDisposable
{
    private readonly LuaState _lua = new();

    public void Dispose() => _lua.Dispose();

    private LuaMemSnapshot Walk(string script)
    {
        _lua.Load(Encoding.UTF8.GetBytes(script), "heap.lua").Run();
        // The height is taken after the script has run, so only values that the walk itself leaves
        // behind or removes can make the comparison fail.
        int top = LuaNative.lua_gettop(_lua.Stack);
        LuaMemSnapshot snapshot = new();
        new LuaHeapWalk(_lua.Stack, snapshot).Run();
        Assert.Equal(top, LuaNative.lua_gettop(_lua.Stack));
        return snapshot;
    }

    /// <summary>Returns the object at a path that starts at the global variable "root", or null if there is none.</summary>
    internal static LuaMemRecord? Find(LuaMemSnapshot snapshot, params string[] path)
    {
        IEnumerable<LuaMemRecord> found = snapshot.Records!.Where(record => record.Parents!.Any(parent => parent.Desc == "root"));
        foreach (string step in path)
        {
            // Name and parent must match in the same entry: an object that has this name under
            // some other parent is not a match.
            HashSet<long> parents = [.. found.Select(record => record.ID)];
            found = snapshot.Records!.Where(record => record.Parents!.Any(parent => parents.Contains(parent.ID) && parent.Desc == step)).ToList();
        }
        return found.FirstOrDefault();
    }

    [Fact]
    public void Every_Lua_object_is_recorded_with_the_path_that_leads_to_it()
    {
        LuaMemSnapshot snapshot = Walk("""
            local inner = { 1 }
            local function count() return inner end
            root = { text = "no object", 5, list = { [2] = {} }, count = count, C = rawget, [{}] = true, [true] = {},
              meta = setmetatable({}, { __index = {} }),
              thread = coroutine.create(function(argument) local here = { argument } coroutine.yield() end) }
            root.self = root
            coroutine.resume(root.thread, {})
            """);
        // The numbers are Lua's type codes: 5 is a table, 6 a function and 8 a thread.
        foreach ((int type, string? info, string[] path) in new (int, string?, string[])[]
        {
            (5, null, []),
            (5, null, ["self"]),
            (5, null, ["list", "[2.000000]"]),
            (5, null, ["true"]),
            (5, null, ["[key]"]),
            (5, null, ["meta", "[metatable]", "__index"]),
            (6, "heap.lua:2", ["count"]),
            (5, null, ["count", "inner"]),
            (6, "C function", ["C"]),
            (8, "[C]heap.lua:5 ", ["thread"]),
            (5, null, ["thread", "here : heap.lua:5"]),
            (5, null, ["thread", "argument : heap.lua:5"]),
        })
        {
            LuaMemRecord? found = Find(snapshot, path);
            Assert.True(found != null, string.Join('/', path));
            Assert.Equal((type, info), (found.RecType, found.Info));
        }
        Assert.Equal("[registry]", snapshot.Records![0].GetParent(0)!.Desc);
        // root is reachable both as a global and through self, yet must have a single record.
        Assert.Equal(snapshot.Records.Count, snapshot.Records.Select(record => record.ID).Distinct().Count());
    }

    [Fact]
    public void Lua_objects_are_visited_depth_first()
    {
        LuaMemSnapshot snapshot = Walk("root = { { { {} } }, { {} } }");
        int At(params string[] path) => snapshot.Records!.IndexOf(Find(snapshot, path)!);
        const string One = "[1.000000]", Two = "[2.000000]";
        // Positions are relative to root because other objects may precede it. A breadth-first
        // walk would put the second child at 2 instead of 4.
        Assert.Equal([1, 2, 3, 4, 5], new[] { At(One), At(One, One), At(One, One, One), At(Two), At(Two, One) }.Select(at => at - At()));
    }

    [Fact]
    public void Weak_references_between_Lua_objects_are_not_recorded()
    {
        // alive keeps the key and the value reachable, so garbage collection can't empty the weak
        // tables before the walk.
        LuaMemSnapshot snapshot = Walk("""
            alive = { { "key" }, { "value" } }
            root = {}
            for _, mode in ipairs { "k", "v", "kv", "none" } do root[mode] = setmetatable({ [alive[1]] = alive[2] }, { __mode = mode }) end
            """);
        // Counts what the table for this mode refers to, except its metatable. With "k" only the
        // value remains, with "v" only the key, with "kv" neither, and with "none" both.
        int StrongReferences(string mode) => snapshot.Records!.Count(record => record.GetParent(Find(snapshot, mode)!.ID) is { Desc: not "[metatable]" });
        Assert.Equal([1, 1, 0, 2], new[] { "k", "v", "kv", "none" }.Select(StrongReferences));
    }

    [Fact]
    public void If_a_table_refers_to_an_object_twice_only_the_last_reference_is_recorded()
    {
        using LogLines log = new();
        LuaMemSnapshot snapshot = Walk("local both = {} root = { both, both }");
        // The second reference replaces the first, so index 1 leads nowhere, and the log names the
        // dropped reference before the kept one.
        Assert.Null(Find(snapshot, "[1.000000]"));
        Assert.Single(Find(snapshot, "[2.000000]")!.Parents!);
        Assert.Contains(log, line => line.Contains("readobject Repeat parent: ") && line.EndsWith(" [1.000000]   [2.000000]", StringComparison.Ordinal));
    }

    /// <summary>The heap walk must handle everything that scripts create, because a Lua error in it would end the game.</summary>
    [Theory]
    [InlineData("root = {} local inner = root for i = 1, 100000 do inner.next = {} inner = inner.next end", 100_000)]
    [InlineData("local f for i = 1, 20000 do local inner = f f = function() return inner end end root = f", 20_000)]
    [InlineData("root = coroutine.create(function() local function deep(n) local held = {} return 1 + deep(n + 1) end deep(1) end) coroutine.resume(root)", 1)]
    [InlineData("root = coroutine.create(function() local function deep(n) local held = {} if n == 0 then coroutine.yield() end deep(n - 1) return held end deep(3000) end) coroutine.resume(root)", 3000)]
    [InlineData("root = {} for i = 1, 100 do root = coroutine.wrap(function(inner) coroutine.yield(inner) end) end for i = 1, 10 do _G[{}] = newproxy end", 1)]
    public void Deeply_nested_Lua_objects_can_be_recorded(string script, int minimum)
    {
        LuaMemSnapshot snapshot = Walk(script);
        Assert.True(snapshot.Records!.Count > minimum);
        // Scripts and garbage collection must still work afterwards.
        _lua.Load("root = nil collectgarbage() before = collectgarbage('count') for i = 1, 1e6 do local t = { i } end after = collectgarbage('count')"u8, "after.lua").Run();
        // The counts are in kilobytes. Without working collection, a million dropped tables of
        // even 40 bytes each would add about 39,000, far above the 20,000 allowed.
        Assert.True((double)_lua.Get("after")! < (double)_lua.Get("before")! + 20_000);
    }
}
