using System;

namespace QVEngine;

/// <summary>
/// A function of a script. A call that fails is reported through <see cref="LuaState.ErrorOutput"/> and gives nothing;
/// one through a handle that was given back does nothing.
/// </summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaState state, int number) : base(state, number) { }

    /// <summary>Calls the function and gives its first result.</summary>
    public object? Call(params ReadOnlySpan<object?> arguments)
    {
        if (!IsValid) return null;
        nint L = State.Begin(this);
        foreach (object? argument in arguments) State.PushValue(L, argument);
        if (!State.End(L, arguments.Length, results: 1)) return null;
        return State.Pop(L);
    }

    /// <summary>Calls the function without making garbage: for hooks that run every frame.</summary>
    public void Run() => Finish(Start(), arguments: 0);

    /// <inheritdoc cref="Run()"/>
    public void Run<T>(T argument)
    {
        nint L = Start();
        PushArgument(L, argument);
        Finish(L, arguments: 1);
    }

    /// <summary>The function as a callback. The same function gives equal ones, so that it can be taken off a list.</summary>
    internal Delegate As(Type type) => LuaCallCompiler.Callback(type).CreateDelegate(type, this);

    // What callbacks are compiled to. Without a valid handle there is no stack, and nothing happens.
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
