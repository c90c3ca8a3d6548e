/*
 * Each benchmark runs a Lua loop that Setup has compiled and that repeats one operation Count
 * times. OperationsPerInvoke divides the measured time by the same number, so the results are per
 * operation and include the small cost of the loop itself.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using BenchmarkDotNet.Attributes;
using QVEngine;
using QVEngine.LuaType;

namespace Zorva.Bench;

/// <summary>
/// Calls from Lua into .NET. A call with two numbers must take less than 300 ns and reading a number less than 150 ns, both without
/// allocating. <see cref="BareCallback"/> is the minimum cost of any call into managed code.
/// </summary>
[MemoryDiagnoser]
public unsafe class ScriptBench
{
    private const int Count = 10_000;

    private readonly LuaState _lua = new();
    private LuaFunction _callback = null!, _method = null!, _field = null!, _setField = null!, _key = null!;

    public sealed class Role
    {
        public int hp = 5;

        public int Add(int a, int b) => a + b;
    }

    [GlobalSetup]
    public void Setup()
    {
        ScriptTypes.Open(typeof(Role).Assembly);
        // Leaves the function on the Lua stack, from which Pop in the next line takes it as the
        // argument for Loop.
        LuaNative.lua_pushcclosure(_lua.Stack, &DoNothing, 0);
        _callback = Loop("object(i, 2)", _lua.Pop(_lua.Stack)!);
        _method = Loop("object:Add(i, 2)", new Role());
        _field = Loop("local hp = object.hp", new Role());
        _setField = Loop("object.hp = i", new Role());
        _key = Loop("local value = object:GetValue('RoleID')", new ObjectDictionary());
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public void BareCallback() => _callback.Run();

    [Benchmark(OperationsPerInvoke = Count)]
    public void MethodWithTwoNumbers() => _method.Run();

    [Benchmark(OperationsPerInvoke = Count)]
    public void ReadNumber() => _field.Run();

    [Benchmark(OperationsPerInvoke = Count)]
    public void WriteNumber() => _setField.Run();

    [Benchmark(OperationsPerInvoke = Count)]
    public void LookUpKey() => _key.Run();

    /// <summary>
    /// Lua calls this through its address, without a delegate. 0 is the number of values it returns
    /// to Lua.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int DoNothing(nint L) => 0;

    private LuaFunction Loop(string statement, object argument)
    {
        // The outer chunk runs once, in Call, to keep the argument in a local and return the inner
        // function, so the benchmarks measure only the loop and no lookup of a global.
        string script = $"local object = ...; return function() for i = 1, {Count} do {statement} end end";
        return (LuaFunction)_lua.Load(Encoding.UTF8.GetBytes(script), "bench.lua").Call(argument)!;
    }
}
