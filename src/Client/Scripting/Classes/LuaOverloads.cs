/*
 * Picks the .NET overload that a Lua call runs. The constructor of each Overload records which
 * stack slots and types its arguments use, so candidates can be scored without being compiled. For
 * each call, the arguments on the Lua stack are turned into a cost per overload, and the cheapest
 * one runs through LuaCallCompiler.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using static QVEngine.LuaNative;

namespace QVEngine;

/// <summary>
/// The overloads of a method or constructor. Each call from Lua executes the one whose parameters fit the arguments best.
/// Overloads are compiled when they are first called.
/// </summary>
internal sealed class LuaOverloads(IEnumerable<MethodBase> methods, bool onClass = false)
{
    private readonly Overload[] _overloads = [.. methods.Select(m => new Overload(m, onClass))];

    public int Call(LuaState state, nint L)
    {
        // A single overload is not scored, so unsuitable arguments only surface when the compiled
        // call reads them.
        if (_overloads.Length == 1) return _overloads[0].Call(state, L);
        Overload? best = null;
        int bestCost = LuaState.CannotRead;
        foreach (Overload overload in _overloads)
        {
            int cost = overload.CostOfCall(state, L);
            // On a tie the earlier overload wins, so the order of the methods matters.
            if (cost >= bestCost) continue;
            best = overload;
            bestCost = cost;
        }
        if (best == null) throw new LuaException("no overload accepts these arguments. The overloads are:" + string.Concat(_overloads.Select(o => $"\n  {o}")));
        return best.Call(state, L);
    }

    private sealed class Overload
    {
        private readonly MethodBase _method;
        private readonly bool _onClass, _takesRest;
        private readonly int _first, _required;
        private readonly Type[] _types;
        private LuaCall? _call;

        public Overload(MethodBase method, bool onClass)
        {
            // Out parameters take no argument from Lua, so they must not shift the stack slots of
            // the others.
            ParameterInfo[] inputs = Array.FindAll(method.GetParameters(), p => !p.IsOut);
            _method = method;
            _onClass = onClass;
            _first = onClass || !method.IsStatic ? 2 : 1;
            _types = Array.ConvertAll(inputs, p => p.ParameterType.IsByRef ? p.ParameterType.GetElementType()! : p.ParameterType);
            _takesRest = inputs.Length > 0 && inputs[^1].IsDefined(typeof(ParamArrayAttribute));
            // Reflection doesn't report a params array as optional, yet a call may leave it empty.
            _required = inputs.Count(p => !p.IsOptional) - (_takesRest ? 1 : 0);
        }

        public int CostOfCall(LuaState state, nint L)
        {
            // For f(a, b = 5) called with one argument, given is 1 and single is 2, so the cost
            // starts at 1.
            int given = lua_gettop(L) - _first + 1;
            int single = _types.Length - (_takesRest ? 1 : 0);
            if (given > single && !_takesRest) return LuaState.CannotRead;

            // Add 1 for each optional parameter that the call omits, so that an overload without this parameter is preferred.
            int cost = Math.Max(0, single - given);
            for (int i = 0; i < single && cost < LuaState.CannotRead; i++)
            {
                // An omitted required parameter is still scored, at its empty slot, whereas an
                // omitted optional one is skipped.
                if (i < given || i < _required) cost += state.CostOfReading(L, _first + i, _types[i]);
            }
            return _takesRest ? cost + state.CostOfRest(L, _first + single, _types[single]) : cost;
        }

        public int Call(LuaState state, nint L) => (_call ??= LuaCallCompiler.Method(_method, _onClass))(state, L);

        public override string ToString() => _method.ToString()!;
    }
}
