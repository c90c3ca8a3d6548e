/*
 * Picks among same-named methods at each call. Call asks CostOf to rate every overload against the
 * arguments on the Lua stack, then runs the cheapest through a LuaCall that is compiled when first
 * chosen. Costs of CannotRead or more rule an overload out.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using static QVEngine.LuaNative;

namespace QVEngine;

/// <summary>Methods of one name: each call takes the one whose parameters suit the arguments best.</summary>
internal sealed class LuaOverloads(List<MethodBase> methods, bool onClass = false)
{
    /// <summary>
    /// First is the stack index of the first argument: 2 where slot 1 is not an argument, otherwise
    /// 1. Inputs leaves out the out parameters, which scripts don't pass.
    /// </summary>
    private sealed record Overload(MethodBase Method, ParameterInfo[] Inputs, int First)
    {
        public LuaCall? Call;
    }

    private readonly Overload[] _overloads = [.. methods.Select(m => new Overload(
        m,
        [.. m.GetParameters().Where(p => !p.IsOut)],
        onClass || !m.IsStatic ? 2 : 1))];

    public int Call(LuaState state, nint L)
    {
        Overload? best = null;
        int bestCost = LuaState.CannotRead;
        foreach (Overload overload in _overloads)
        {
            int cost = CostOf(overload, state, L);
            // On a tie, the overload listed first wins.
            if (cost >= bestCost) continue;
            best = overload;
            bestCost = cost;
        }
        if (best == null)
        {
            string offers = string.Join("\n  ", _overloads.Select(o => o.Method.ToString()));
            throw new LuaException($"no overload takes these arguments; there are:\n  {offers}");
        }
        best.Call ??= LuaCallCompiler.Method(best.Method, onClass);
        return best.Call(state, L);
    }

    private static int CostOf(Overload overload, LuaState state, nint L)
    {
        ParameterInfo[] inputs = overload.Inputs;
        // With three values on the stack and First 2, two arguments were given.
        int given = lua_gettop(L) - overload.First + 1;
        bool takesRest = inputs.Length > 0 && inputs[^1].IsDefined(typeof(ParamArrayAttribute));
        if (given > inputs.Length && !takesRest) return LuaState.CannotRead;

        int cost = 0;
        for (int i = 0; i < inputs.Length && cost < LuaState.CannotRead; i++)
        {
            int index = overload.First + i;
            if (takesRest && i == inputs.Length - 1) cost += state.CostOfRest(L, index, inputs[i].ParameterType);
            else if (i < given || !inputs[i].IsOptional) cost += state.CostOfReading(L, index, inputs[i].ParameterType);
            else cost++;
        }
        return cost;
    }
}
