using System;

namespace QVEngine;

/// <summary>
/// A handle that keeps a Lua value alive for managed code until it is disposed. If a handle is garbage collected instead,
/// its value is released later on the main thread, because the finaliser thread must not touch the Lua state.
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

    /// <summary>False once the handle has been disposed or its Lua state has been closed.</summary>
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
