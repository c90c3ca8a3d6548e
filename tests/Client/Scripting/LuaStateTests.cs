/*
 * Tests the bridge between Lua and .NET: member access, conversions, errors, callbacks, object
 * lifetimes and memory use. Each test has its own LuaState, and the static LuaState.ErrorOutput is
 * directed to the list _errors. Run loads a script, passes it arguments as "..." and requires that
 * nothing was reported. Tests that expect a reported error call Load and Call on the state
 * themselves and then inspect the list.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;
using Zorva.Tests.Samples;

namespace Zorva.Tests;

public sealed class LuaStateTests : IDisposable
{
    private readonly LuaState _lua = new();
    /// <summary>
    /// Receives the errors that no script has caught. Run fails as long as an entry is left in it,
    /// so a test must clear the list before it uses Run again.
    /// </summary>
    private readonly List<string> _errors = [];

    public LuaStateTests()
    {
        // The scripts name the types of this assembly in full, such as Zorva.Tests.Samples.Robot.
        ScriptTypes.Open(typeof(Robot).Assembly);
        LuaState.ErrorOutput = _errors.Add;
    }

    public void Dispose()
    {
        // The output is static and would otherwise keep adding the errors of later states to this
        // test's list.
        LuaState.ErrorOutput = null;
        _lua.Dispose();
    }

    /// <summary>
    /// The assertion comes after the call because an uncaught error doesn't throw here: it is
    /// reported, and the result is null.
    /// </summary>
    private object? Run(string script, params ReadOnlySpan<object?> arguments)
    {
        object? result = _lua.Load(Encoding.UTF8.GetBytes(script), "test.lua").Call(arguments);
        Assert.Empty(_errors);
        return result;
    }

    /// <summary>
    /// Lua numbers come back as doubles, hence 5.0 for an int result. A number that goes into an
    /// int loses its fraction: 10 + 1.9 is stored as 11. Client collections keep their zero-based
    /// indexes in scripts, so Codes[2] is 4, and with the length 3 the sum is 7. The number 3e9
    /// doesn't fit into an int and therefore selects the overload for doubles.
    /// </summary>
    [Theory]
    [InlineData("return r:Add(2, 3)", 5.0)]
    [InlineData("return r:Scale(2)", 105.0)]
    [InlineData("return r:Scale(2, 1)", 6.0)]
    [InlineData("return r:Join('-', 'a', 'b', 'c')", "a-b-c")]
    [InlineData("return r:Join('-')", "")]
    [InlineData("return r:Pick(3)", "int 3")]
    [InlineData("return r:Pick(3.5)", "double 3.5")]
    [InlineData("return r:Pick(3e9)", "double 3000000000")]
    [InlineData("return r:Pick('x')", "text x")]
    [InlineData("return r:Pick(r)", "robot Rob")]
    [InlineData("return r:Pick(Zorva.Tests.Samples.Colour.Green, 2)", "2 Green")]
    [InlineData("return table.concat({ tostring(r:TryTake('bolt', 4)), select(2, r:TryTake('bolt', 4)) }, ' ')", "true 1 5")]
    [InlineData("r.energy = r.energy + 1.9; return r.energy", 11.0)]
    [InlineData("r.Name = 'Ann'; return r.Name", "Ann")]
    [InlineData("return r.Weight", 2.5)]
    [InlineData("r.colour = 5; return r.colour == Zorva.Tests.Samples.Colour.Green", true)]
    [InlineData("return Zorva.Tests.Samples.Robot.Maker", "Zorva")]
    [InlineData("local R = Zorva.Tests.Samples.Robot; R.s_built = 4; return R.s_built", 4.0)]
    [InlineData("local R = Zorva.Tests.Samples.Robot; R.s_wheels = 4; return R.s_wheels", 4.0)]
    [InlineData("return Zorva.Tests.Samples.Robot.Build('Bea').Name", "Bea")]
    [InlineData("return Zorva.Tests.Samples.Robot('Cy').Name", "Cy")]
    [InlineData("return Zorva.Tests.Samples.Robot().Name", "none")]
    [InlineData("local g = Zorva.Tests.Samples.Giant(); return g.Name .. g:Add(1, 1) .. tostring(g.IsTall)", "giant2true")]
    [InlineData("return r.Codes[2] + #r.Codes", 7.0)]
    [InlineData("r.Parts[1] = 'wheel'; r.Parts:Add('eye'); return r.Parts[1] .. r.Parts[2] .. #r.Parts", "wheeleye3")]
    [InlineData("return r.Stock.bolt + (r.Stock.nut or 0)", 7.0)]
    [InlineData("return r:Sum({ 1, 2, 3 })", 6.0)]
    [InlineData("local bag, counts = { 'oil', 'eye' }, { bolt = 1, nut = 2, cog = 3 } r:Pack(bag, counts) return table.concat(bag, ' ') .. counts.bolt .. tostring(counts.nut) .. counts.cog", "eye arm leg8nil3")]
    [InlineData("return r:IsUpper('Ä')", true)]
    public void Scripts_can_use_all_kinds_of_members_of_a_class(string script, object expected) =>
        Assert.Equal(expected, Run("local r = ...; " + script, new Robot("Rob")));

    /// <summary>
    /// Each message is only a part of the whole text. Those that begin with "test.lua:1:" also
    /// check that the error names the script's position.
    /// </summary>
    [Theory]
    [InlineData("r:Add('x', 1)", "test.lua:1: Zorva.Tests.Samples.Robot:Add: argument 1: a number is needed, not the string 'x'")]
    [InlineData("r.Add(1, 1)", "Robot:Add: this method needs an object of its class")]
    [InlineData("r.Add(r.Parts, 1, 1)", "Robot:Add: this method needs an object of its class")]
    [InlineData("r.Name = {}", "Robot.Name: a text is needed, not a table")]
    [InlineData("Zorva.Tests.Samples.Robot({})", "Robot: argument 1: a text is needed, not a table")]
    [InlineData("r:Sum({ 1, 'x' })", "Robot:Sum: argument 1: in the table a number is needed, not the string 'x'")]
    [InlineData("r.energy = 3e9", "a number that an Int32 can hold is needed, not the number 3000000000")]
    [InlineData("r.energy = 0 / 0", "a number that an Int32 can hold is needed")]
    [InlineData("for _ in pairs(r) do end", "test.lua:1: pairs: only tables")]
    [InlineData("r.Parts[0] = {}", "System.Collections.Generic.List<System.String>: a text is needed")]
    [InlineData("return r.Wings", "test.lua:1: Zorva.Tests.Samples.Robot has no member 'Wings'")]
    [InlineData("r.Weight = 1", "has no member 'Weight' that can be set")]
    [InlineData("return r.Wieght", "test.lua:1: Zorva.Tests.Samples.Robot has no member 'Wieght': did you mean \"Weight\"?")]
    [InlineData("r:Pick({})", "no overload accepts these arguments")]
    [InlineData("r:Fail()", "InvalidOperationException: out of oil")]
    [InlineData("return r.Codes[9]", "IndexOutOfRangeException")]
    [InlineData("error({})", "table: ")]
    public void Scripts_can_catch_errors_that_occur_in_the_client(string script, string message)
    {
        // The pcall turns the error into a value, so nothing is reported and Run's own check
        // passes. The tostring is needed because an error can be any Lua value: error({}) yields
        // text that begins with "table: ".
        string text = (string)Run($"local r = ...; local done, e = pcall(function() {script} end); return tostring(e)", new Robot())!;
        Assert.Contains(message, text);
    }

    [Fact]
    public void An_uncaught_script_error_is_reported_with_its_stack_trace()
    {
        object? result = _lua.Load("local r = ...\nfunction oil() r:Fail() end\noil() return 1"u8, "test.lua").Call(new Robot());
        Assert.Null(result);
        string error = Assert.Single(_errors);
        Assert.StartsWith("test.lua:2: ", error);
        Assert.Contains("out of oil", error);
        Assert.Contains("test.lua:3: in main chunk", error);
    }

    [Fact]
    public void Lua_functions_can_be_added_and_removed_as_callbacks()
    {
        var robot = new Robot("Rob");
        // The two calls of Move before the removal log "Rob" each, and the third logs nothing. The
        // judge returns 4 + #'abc' = 7, which shows that a script can also call its own function
        // through the delegate.
        Assert.Equal("Rob Rob 7", Run("""
            local r = ...
            local seen = {}
            local function note(who) seen[#seen + 1] = who.Name end
            r:add_Moved(note)
            r:Move() r:Move()
            r:remove_Moved(note)
            r:Move()
            r.judge = function(name, points) return points + #name end
            seen[#seen + 1] = r.judge('abc', 4)
            return table.concat(seen, ' ')
            """, robot));
        Assert.Equal(12, robot.judge!("ab", 10));

        // The text can't become the int that the delegate returns. The caller gets 0, the default
        // value, and the error is reported instead of thrown.
        Run("(...).judge = function() return 'many' end", robot);
        Assert.Equal(0, robot.judge("ab", 10));
        Assert.Contains("a number is needed, not the string 'many'", Assert.Single(_errors));
    }

    [Fact]
    public void An_error_in_a_Lua_callback_does_not_stop_its_caller()
    {
        var robot = new Robot();
        // This script only attaches the failing callback, so Run's check still passes. The next
        // script triggers it and must nevertheless reach the assignment after r:Move().
        Assert.Equal("after", Run("local r = ...; r:add_Moved(function() error('inner') end); ok = 'after'; return ok", robot));
        _lua.Load("local r = ...; r:Move(); late = true"u8, "test.lua").Call(robot);
        Assert.Contains("inner", Assert.Single(_errors));
        Assert.Equal(true, _lua.Get("late"));
    }

    [Fact]
    public void A_rethrown_Lua_error_has_a_single_stack_trace()
    {
        // The handler has already added a stack trace to the text, and the level 0 keeps error
        // from adding a position. Splitting at one heading gives two pieces; a second trace would
        // give three.
        _lua.Load("local done, text = xpcall(function() error('ouch') end, debug.traceback)\nerror(text, 0)"u8, "test.lua").Run();
        Assert.Equal(2, Assert.Single(_errors).Split("stack traceback:").Length);
    }

    [Fact]
    public void Callbacks_of_a_closed_Lua_state_do_nothing()
    {
        var robot = new Robot();
        using (LuaState other = new())
        {
            // The callbacks belong to the other state, while the script that calls the judge below
            // runs in _lua. A delegate must therefore call into the state that created it.
            other.Load("local r = ...; r:add_Moved(function() r.energy = 7 end); r.judge = function() return 5 end"u8, "other.lua").Call(robot);
            robot.Move();
            Assert.Equal(5.0, Run("return (...).judge('a', 1)", robot));
        }
        // The callback would set the energy to 7 again. It stays 1, and the judge returns the
        // default value 0, because the state of both functions is closed.
        robot.energy = 1;
        robot.Move();
        Assert.Equal((1, 0), (robot.energy, robot.judge!("a", 1)));
    }

    [Fact]
    public void Lua_callbacks_on_other_threads_are_rejected()
    {
        var callback = (LuaFunction)Run("return function() end")!;
        Exception? refusal = null;
        // Record.Exception brings the exception back to the test, since an unhandled one on a
        // thread ends the process. A background thread can't keep the process alive if the call
        // hangs.
        Thread worker = new(() => refusal = Record.Exception(callback.Run)) { IsBackground = true };
        worker.Start();
        Assert.True(worker.Join(Patience.Milliseconds), "The call didn't return.");
        Assert.Contains("main thread", Assert.IsType<InvalidOperationException>(refusal).Message);
    }

    [Fact]
    public void Lua_callbacks_work_inside_coroutines()
    {
        // The callback is created in the main chunk but called from within the coroutine. Each of
        // the three steps adds 10 + 1, which makes 33.
        Assert.Equal(33.0, Run("""
            local r = ...
            local total = 0
            r:add_Moved(function(who) total = total + who:Add(10, 1) end)
            local steps = coroutine.wrap(function() for i = 1, 3 do r:Move() coroutine.yield(i) end end)
            steps() steps() steps()
            return total
            """, new Robot()));
    }

    [Fact]
    public void Endless_recursion_between_scripts_and_the_client_is_an_error()
    {
        // Each Move calls three callbacks that call Move again. If every level went on with its
        // remaining callbacks after the error, the number of calls would triple with each level
        // and the test would hardly end.
        _lua.Load("local r = ...; for i = 1, 3 do r:add_Moved(function() r:Move() end) end; r:Move()"u8, "test.lua").Call(new Robot());
        // Only the innermost and the outermost call report the error.
        Assert.Equal(2, _errors.Count);
        Assert.All(_errors, error => Assert.Contains("call each other endlessly", error));
        // Run requires an empty list. Its simple sum then shows that the state is still usable
        // after the overflow.
        _errors.Clear();
        Assert.Equal(2.0, Run("return 1 + 1"));
    }

    [Fact]
    public void Client_values_keep_their_type_when_a_script_copies_them_to_a_dictionary()
    {
        // The values have four different .NET types. A script calculates with some and only passes
        // on others, and the copy must hold a Fix and an enum value again instead of plain Lua
        // numbers.
        var context = new ObjectDictionary { ["speed"] = Fix.create(3), ["id"] = 7, ["colour"] = Colour.Blue, ["part"] = 1.5f };
        var copy = (ObjectDictionary)Run("""
            local source, copy = ..., QVEngine.LuaType.ObjectDictionary()
            copy:SetValue('speed', source:GetValue('speed') * 2)
            copy:SetValue('id', source:GetValue('id') + 1)
            copy:SetValue('colour', source:GetValue('colour'))
            copy:SetValue('flag', source:GetValue('colour') == Zorva.Tests.Samples.Colour.Blue)
            return copy
            """, context)!;
        Assert.Equal(Fix.create(6), copy["speed"]);
        Assert.Equal(8, copy["id"]);
        Assert.Equal(Colour.Blue, (Colour)copy["colour"]!);
        Assert.Equal(true, copy["flag"]);
    }

    [Fact]
    public void A_struct_is_copied_when_a_script_assigns_it()
    {
        var robot = new Robot();
        // Assigning v to the object field stores a copy, so the later v.X = 9 doesn't reach it.
        // The next script checks the opposite direction: a struct that is read from the field is a
        // copy as well.
        Run("local r = ...; local v = System.Numerics.Vector3(1, 2, 3); r.cargo = v; v.X = 9; assert(r.cargo.X == 1 and v.X == 9)", robot);
        Run("local r = ...; local v = r.cargo; v.X = 7", robot);
        Assert.Equal(new Vector3(1, 2, 3), robot.cargo);
        Assert.Equal(new Vector3(3, 4, 5), Run("return System.Numerics.Vector3(1, 2, 3) + System.Numerics.Vector3(2)"));
        Assert.Equal(new Vector3(2, 4, 6), Run("return 2 * System.Numerics.Vector3(1, 2, 3)"));
    }

    [Fact]
    public void Integers_that_are_too_large_for_Lua_pass_through_scripts_unchanged()
    {
        // A double has 53 bits of precision and would round this number to 2^63. The script sets
        // the field to 0 in between, so that the final value proves that the number was really
        // written back.
        var robot = new Robot { serial = long.MaxValue - 1 };
        Assert.Equal("9223372036854775806", Run("local r = ...; local s = r.serial; r.serial = 0; r.serial = s; return tostring(s)", robot));
        Assert.Equal(long.MaxValue - 1, robot.serial);
    }

    [Fact]
    public void Destroyed_engine_objects_are_nil_in_scripts()
    {
        var thing = new Mesh();
        var robot = new Robot { cargo = thing };
        Assert.Equal(false, Run("return (...).cargo == nil", robot));
        // The robot still refers to the .NET object after this. Only its destroyed state makes the
        // comparison with nil true.
        thing.Destroy();
        Assert.Equal(true, Run("return (...).cargo == nil", robot));
    }

    [Fact]
    public void Scripts_can_iterate_over_client_collections_in_order()
    {
        // Lists and arrays yield indexes from 0, a dictionary yields its own keys, and an ordinary
        // Lua table must still work with the same pairs.
        Assert.Equal("0=arm 1=leg bolt=7 0=3 1=1 2=4 k=v", Run("""
            local r = ...
            local seen = {}
            for _, all in ipairs({ r.Parts, r.Stock, r.Codes, { k = 'v' } }) do
              for key, value in pairs(all) do seen[#seen + 1] = key .. '=' .. value end
            end
            return table.concat(seen, ' ')
            """, new Robot()));
    }

    [Theory]
    [InlineData("return (...):GetType()")]
    [InlineData("return System.IO.File")]
    [InlineData("return System.Diagnostics.Process")]
    [InlineData("return QVEngine.QvFileStream")]
    [InlineData("return Zorva.Tests.Samples.Robot.Assembly")]
    [InlineData("return (...).judge.Method")]
    [InlineData("return (...).cargo('/etc/passwd')")]
    [InlineData("return io.open('/etc/passwd')")]
    [InlineData("return os.execute('true')")]
    [InlineData("return require('ffi')")]
    [InlineData("local number = 1LL; return package.loaded.ffi")]
    [InlineData("return (loadstring(string.dump(function() end)))")]
    [InlineData("return package.searchpath('passwd', '/etc/?')")]
    [InlineData("return package.loadlib('libc.so.6', 'system')")]
    [InlineData("return debug.getregistry()")]
    [InlineData("return getmetatable(...).__gc")]
    public void Scripts_cannot_access_files_or_start_programs(string script)
    {
        // Doesn't use Run, because a script may either get nil or fail with a reported error, and
        // both give null here. The robot carries a delegate and a Type, so that the scripts have
        // such objects to try.
        Assert.Null(_lua.Load(Encoding.UTF8.GetBytes(script), "test.lua").Call(new Robot { judge = (_, _) => 0, cargo = typeof(FileInfo) }));
    }

    [Fact]
    public void Client_objects_are_released_when_scripts_no_longer_use_them()
    {
        // Lua needs two cycles for an object with a finalizer: the first calls the finalizer, and
        // the second frees the memory. Only after them can the .NET collection find the robot
        // unreachable.
        WeakReference robot = Use();
        Assert.Equal("gone", Run("collectgarbage() collectgarbage() return 'gone'"));
        GC.Collect();
        Assert.False(robot.IsAlive);

        // Must not be inlined. Otherwise its local variable could live on in the frame of the test
        // and keep the robot alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Use()
        {
            var robot = new Robot();
            // The robot refers to itself, so a bridge that merely counted references would never
            // release it. The script also finds its table entry through cargo, which shows that
            // both ways lead to the same Lua key.
            robot.cargo = robot;
            Assert.Equal(3.0, Run("local r = ...; local seen = { [r] = 3 }; return seen[r.cargo]", robot));
            return new WeakReference(robot);
        }
    }

    [Fact]
    public void Scripts_can_create_hundreds_of_thousands_of_objects()
    {
        // Only the latest 100 robots are kept, in the slots 0 to 99, so the others become garbage
        // during the loop. Each robot must have its own energy and an empty cargo, which would
        // fail if a handle led to an older object.
        Assert.Equal(200_000.0, Run("""
            local R, total = Zorva.Tests.Samples.Robot, 0
            local kept = {}
            for i = 1, 200000 do
              local r = R('x')
              r.energy = i
              kept[i % 100] = r
              total = total + (r.energy == i and r.cargo == nil and 1 or 0)
            end
            return total
            """));
    }

    [Fact]
    public void Scripts_can_use_client_objects_in_every_frame_without_allocating_memory()
    {
        var update = (LuaFunction)Run("local r = ...; return function(delta) r.energy = r:Add(r.energy, 2); r.speed = delta; r.IsTall = not r.IsTall end", new Giant())!;
        // The first calls may still allocate, for example for caches and compiled code. Only the
        // 1000 calls after them are measured, and they must not allocate a single byte on this
        // thread.
        for (int i = 0; i < 200; i++) update.Run(0.5f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) update.Run(0.5f);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void The_client_can_read_and_change_Lua_tables()
    {
        var table = (LuaTable)Run("""
            return setmetatable({ hp = 5, name = 'ape', on = true, list = { 4, 5, 6 }, run = print }, { __index = { base = 1 } })
            """)!;
        // The value of base exists only in the metatable's __index table, so the client's indexer
        // must respect metatables. A missing key gives null.
        Assert.Equal((5.0, "ape", true, 1.0, null), (table["hp"], table["name"], table["on"], table["base"], table["none"]));
        Assert.IsType<LuaFunction>(table["run"]);
        var list = (LuaTable)table["list"]!;
        // Indexes of Lua tables remain one-based on the client's side, so the last of three
        // elements is list[3].
        Assert.Equal((3, 6.0), (list.Length, list[3]));
        Assert.Equal([new(1.0, 4.0), new(2.0, 5.0), new(3.0, 6.0)], list);

        // Writing behind the last element extends the list to four, and assigning null removes a
        // key. Both changes must be visible to the script, because the table is passed by
        // reference.
        list[4] = "new";
        table["hp"] = null;
        Assert.Equal("new4nil", Run("local t = ...; return t.list[4] .. #t.list .. tostring(t.hp)", table));
        table.Dispose();
        Assert.Throws<ObjectDisposedException>(() => table["hp"]);
    }

    [Fact]
    public void A_dotted_path_returns_values_from_nested_Lua_tables()
    {
        Run("cfg = { match = { id = 3 } }");
        Assert.Equal(3.0, _lua.Get("cfg.match.id"));
        // The path goes on behind a number here and through a missing table in the next line. Both
        // give null instead of an error.
        Assert.Null(_lua.Get("cfg.match.id.more"));
        Assert.Null(_lua.Get("cfg.none.id"));
    }

    [Fact]
    public void Lua_values_are_released_when_their_handles_are_no_longer_used()
    {
        // The keys of this table are weak, so an entry disappears once nothing else refers to its
        // table. Counting the entries therefore shows which tables the client still holds.
        Run("alive = setmetatable({}, { __mode = 'k' }); make = function() local t = {}; alive[t] = true; return t end");
        // Each call of Make disposes ten handles and abandons an eleventh. The .NET collection and
        // the finalizers then deal with the first abandoned one. No collection is forced after the
        // second call, so exactly its last table is expected to remain.
        Make();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Make();
        Assert.Equal(1.0, Run("collectgarbage(); local n = 0; for _ in pairs(alive) do n = n + 1 end; return n"));

        // Must not be inlined, so that no abandoned handle stays reachable from the frame of the
        // test.
        [MethodImpl(MethodImplOptions.NoInlining)]
        void Make()
        {
            for (int i = 0; i < 10; i++) Assert.IsType<LuaTable>(((LuaFunction)_lua.Get("make")!).Call()).Dispose();
            _ = ((LuaFunction)_lua.Get("make")!).Call();
        }
    }
}
