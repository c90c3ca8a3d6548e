using System;

namespace QVEngine;

/// <summary>
/// A handle to a Lua function. If a call fails, the error is reported to <see cref="LuaState.ErrorOutput"/> and the result is
/// null. Calls through a disposed handle do nothing.
/// </summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaState state, int number) : base(state, number) { }

    /// <summary>Calls the function and returns its first result.</summary>
    public object? Call(params ReadOnlySpan<object?> arguments)
    {
        if (!IsValid) return null;
        nint L = State.Begin(this);
        foreach (object? argument in arguments) State.PushValue(L, argument);
        if (!State.End(L, arguments.Length, results: 1)) return null;
        return State.Pop(L);
    }

    /// <summary>Calls the function without allocating memory, for callbacks that run every frame.</summary>
    public void Run() => Finish(Start(), arguments: 0);

    /// <inheritdoc cref="Run()"/>
    public void Run<T>(T argument)
    {
        nint L = Start();
        PushArgument(L, argument);
        Finish(L, arguments: 1);
    }

    /// <summary>
    /// Converts the function to a delegate. Converting the same function again returns an equal delegate, so that scripts can remove a
    /// listener that they have added.
    /// </summary>
    internal Delegate As(Type type) => LuaCallCompiler.Callback(type).CreateDelegate(type, this);

    // The following methods are called by the delegates that As() creates. If the function is no longer valid, Start returns 0, and the
    // other methods do nothing.
    internal nint Start() => IsValid ? State.Begin(this) : 0;

    internal void PushArgument<T>(nint L, T argument)
    {
        if (L != 0) State.Push(L, argument);
    }

    internal void Finish(nint L, int arguments)
    {
        if (L != 0) State.End(L, arguments, results: 0);
    }

    internal T FinishWithResult<T>(nint L, int arguments) =>
        L != 0 && State.End(L, arguments, results: 1) ? State.TakeResult<T>(L) : default!;
}
