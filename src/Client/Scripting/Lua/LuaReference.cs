using System;

namespace QVEngine;

/// <summary>
/// Keeps a Lua value alive for managed code, for as long as the handle or the state lives. A handle that nobody holds
/// any more gives its value back on the main thread later on, never from the finaliser's.
/// </summary>
public abstract class LuaReference : IDisposable
{
    private int _number;

    private protected LuaReference(LuaState state, int number)
    {
        State = state;
        _number = number;
    }

    ~LuaReference() => State.ReleaseLater(_number);

    /// <summary>False once the handle was given back or its state closed.</summary>
    public bool IsValid => _number != 0 && !State.IsClosed;

    internal LuaState State { get; }

    public void Dispose()
    {
        if (IsValid) State.Release(_number);
        _number = 0;
        GC.SuppressFinalize(this);
    }

    internal void Push(nint L) => LuaNative.lua_rawgeti(L, LuaNative.RegistryIndex, _number);
}
