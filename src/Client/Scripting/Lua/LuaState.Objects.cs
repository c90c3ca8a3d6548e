using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static QVEngine.LuaNative;

namespace QVEngine;

// Passes .NET objects to Lua. In Lua, each object is a userdata that contains the index of a slot, and the slot references the object.
public sealed unsafe partial class LuaState
{
    private struct Slot
    {
        public object? Value;
        /// <summary>
        /// Address of the object's userdata in Lua. Distinguishes it from userdata of other libraries, which may happen to contain a valid
        /// slot index.
        /// </summary>
        public nint Userdata;
    }

    private readonly Dictionary<object, int> _slotOf = new(ReferenceEqualityComparer.Instance);
    private readonly Stack<int> _freeSlots = new();
    private readonly Dictionary<ScriptClass, int> _metatables = [];
    private readonly GCHandle _self;
    private readonly int _userdata;
    private Slot[] _slots = new Slot[256];
    private int _slotCount;

    internal object? ObjectAt(nint L, int index)
    {
        int* userdata = lua_touserdata(L, index);
        if (userdata == null) return null;
        int number = *userdata;
        Slot[] slots = _slots;
        return (uint)number < (uint)slots.Length && slots[number].Userdata == (nint)userdata ? slots[number].Value : null;
    }

    /// <summary>
    /// Pushes an object as userdata. A class instance keeps its userdata until Lua collects it. A struct gets a new one each time.
    /// </summary>
    private void PushObject(nint L, object value)
    {
        lua_rawgeti(L, RegistryIndex, _userdata);
        bool isReference = !value.GetType().IsValueType;
        if (isReference && _slotOf.TryGetValue(value, out int number))
        {
            lua_rawgeti(L, -1, number);
            if (lua_type(L, -1) != Nil)
            {
                lua_remove(L, -2);
                return;
            }
            lua_settop(L, -2);
        }

        int metatable = MetatableOf(value is Type type ? ScriptClass.Of(type, ofType: true) : ScriptClass.Of(value.GetType(), ofType: false));
        // Take a new slot, even if the object still has an old one. The old slot belongs to a userdata that Lua has collected, and Collect
        // will free it soon.
        if (!_freeSlots.TryPop(out number)) number = _slotCount++;
        if (number == _slots.Length) Array.Resize(ref _slots, 2 * number);
        if (isReference) _slotOf[value] = number;

        int* userdata = lua_newuserdata(L, sizeof(int));
        *userdata = number;
        _slots[number] = new Slot { Value = value, Userdata = (nint)userdata };
        lua_rawgeti(L, RegistryIndex, metatable);
        lua_setmetatable(L, -2);
        if (isReference)
        {
            lua_pushvalue(L, -1);
            lua_rawseti(L, -3, number);
        }
        lua_remove(L, -2);
    }

    private static int CreateWeakTable(nint L)
    {
        lua_createtable(L, 0, 0);
        lua_createtable(L, 0, 1);
        PushText(L, "__mode");
        PushText(L, "v");
        lua_rawset(L, -3);
        lua_setmetatable(L, -2);
        return luaL_ref(L, RegistryIndex);
    }

    /// <summary>The __gc metamethod: frees the slot of a userdata that Lua has collected.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Collect(nint L)
    {
        var state = (LuaState)GCHandle.FromIntPtr((nint)lua_touserdata(L, UpvalueIndex(1))).Target!;
        int* userdata = lua_touserdata(L, 1);
        int number = *userdata;
        object value = state._slots[number].Value!;
        if (state._slotOf.TryGetValue(value, out int current) && current == number) state._slotOf.Remove(value);
        state._slots[number] = default;
        state._freeSlots.Push(number);
        return 0;
    }
}
