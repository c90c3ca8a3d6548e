using System;
using System.Collections.Generic;
using System.Reflection;
using System.Reflection.Emit;

namespace QVEngine;

/// <summary>
/// Executes a call from Lua to a .NET member. Reads the arguments from the Lua stack, pushes the results and returns their number.
/// </summary>
internal delegate int LuaCall(LuaState state, nint L);

/// <summary>
/// Compiles an IL stub for each .NET member that a script uses, so that calls from Lua need neither reflection nor boxing.
/// </summary>
internal static class LuaCallCompiler
{
    // Parameters of every compiled call. The object array is the delegate's target. It contains the default values of optional parameters.
    private static readonly Type[] s_signature = [typeof(object[]), typeof(LuaState), typeof(nint)];

    // Cache for the results of Method(method, onClass). The key consists of both arguments. Without the cache, inherited methods would be
    // compiled again for each derived class.
    private static readonly Dictionary<(MethodBase, bool), LuaCall> s_methods = [];
    private static readonly Dictionary<Type, DynamicMethod> s_callbacks = [];

    private static readonly MethodInfo s_objectAt = StateMethod(nameof(LuaState.ObjectAt));
    private static readonly MethodInfo s_throwNoObject = StateMethod(nameof(LuaState.ThrowNoObject));
    private static readonly MethodInfo s_isMissing = StateMethod(nameof(LuaState.IsMissing));
    private static readonly MethodInfo s_read = StateMethod(nameof(LuaState.Read));
    private static readonly MethodInfo s_readRest = StateMethod(nameof(LuaState.ReadRest));
    private static readonly MethodInfo s_push = StateMethod(nameof(LuaState.Push));
    private static readonly MethodInfo s_entriesOfTable = StateMethod(nameof(LuaState.EntriesOfTable));
    private static readonly MethodInfo s_writeBack = StateMethod(nameof(LuaState.WriteBack));

    /// <summary>
    /// Returns whether Lua can call a method. It can't if the method is generic, or takes or returns pointers or spans.
    /// </summary>
    public static bool CanCall(MethodBase method) =>
        !method.ContainsGenericParameters
        && Array.TrueForAll(method.GetParameters(), p => CanPass(p.ParameterType))
        && (method is not MethodInfo { ReturnType: var result } || CanPass(result));

    public static bool CanPass(Type type)
    {
        if (type.IsByRef) type = type.GetElementType()!;
        return !type.IsPointer && !type.IsFunctionPointer && !type.IsByRefLike && type != typeof(nint) && type != typeof(nuint);
    }

    /// <summary>
    /// Compiles a call to a method or constructor. Lua receives the result, followed by the values of the out and ref parameters.
    /// </summary>
    /// <param name="onClass">
    /// True if the first value on the Lua stack is the class, as in constructor calls. Ignored for instance methods, whose first value is
    /// always the instance.
    /// </param>
    public static LuaCall Method(MethodBase method, bool onClass = false)
    {
        if (!s_methods.TryGetValue((method, onClass), out LuaCall? call))
            s_methods[(method, onClass)] = call = CompileMethod(method, onClass);
        return call;
    }

    private static LuaCall CompileMethod(MethodBase method, bool onClass)
    {
        ParameterInfo[] parameters = method.GetParameters();
        var defaults = new object?[parameters.Length];
        DynamicMethod code = NewMethod(method);
        ILGenerator il = code.GetILGenerator();
        var outputs = new List<LocalBuilder>();
        var collections = new List<(int Index, LocalBuilder Collection, LocalBuilder Before)>();

        bool hasSelf = !method.IsStatic && method is MethodInfo;
        if (hasSelf) EmitSelf(il, method.DeclaringType!);
        int index = hasSelf || onClass ? 2 : 1;
        foreach (ParameterInfo parameter in parameters)
        {
            Type type = parameter.ParameterType;
            if (!type.IsByRef)
            {
                EmitArgument(il, parameter, type, index++, defaults);
                if (LuaState.IsResizable(type)) collections.Add(EmitCopy(il, type, index - 1));
                continue;
            }
            LocalBuilder place = il.DeclareLocal(type.GetElementType()!);
            if (!parameter.IsOut)
            {
                EmitArgument(il, parameter, place.LocalType, index++, defaults);
                il.Emit(OpCodes.Stloc, place);
            }
            il.Emit(OpCodes.Ldloca, place);
            if (!parameter.IsIn) outputs.Add(place);
        }

        Type result = typeof(void);
        if (method is ConstructorInfo constructor)
        {
            result = constructor.DeclaringType!;
            il.Emit(OpCodes.Newobj, constructor);
        }
        else
        {
            var called = (MethodInfo)method;
            result = called.ReturnType;
            if (called.IsVirtual && !called.DeclaringType!.IsSealed) il.Emit(OpCodes.Callvirt, called);
            else
            {
                // Calls the method indirectly, so that the JIT doesn't inline it here. This makes the first call five times as fast.
                il.Emit(OpCodes.Ldftn, called);
                il.EmitCalli(OpCodes.Calli, called.CallingConvention, called.ReturnType, Array.ConvertAll(parameters, p => p.ParameterType), null);
            }
        }
        if (result.IsByRef)
        {
            result = result.GetElementType()!;
            il.Emit(OpCodes.Ldobj, result);
        }
        if (result != typeof(void))
        {
            LocalBuilder place = il.DeclareLocal(result);
            il.Emit(OpCodes.Stloc, place);
            outputs.Insert(0, place);
        }
        foreach ((int at, LocalBuilder collection, LocalBuilder before) in collections)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldarg_2);
            il.Emit(OpCodes.Ldc_I4, at);
            il.Emit(OpCodes.Ldloc, collection);
            il.Emit(OpCodes.Ldloc, before);
            il.Emit(OpCodes.Call, s_writeBack);
        }
        EmitResults(il, outputs);
        return code.CreateDelegate<LuaCall>(defaults);
    }

    public static LuaCall Getter(FieldInfo field)
    {
        DynamicMethod code = NewMethod(field);
        ILGenerator il = code.GetILGenerator();
        LocalBuilder place = il.DeclareLocal(field.FieldType);
        if (!field.IsStatic) EmitSelf(il, field.DeclaringType!);
        il.Emit(field.IsStatic ? OpCodes.Ldsfld : OpCodes.Ldfld, field);
        il.Emit(OpCodes.Stloc, place);
        EmitResults(il, [place]);
        return code.CreateDelegate<LuaCall>(Array.Empty<object?>());
    }

    public static LuaCall Setter(FieldInfo field)
    {
        DynamicMethod code = NewMethod(field);
        ILGenerator il = code.GetILGenerator();
        if (!field.IsStatic) EmitSelf(il, field.DeclaringType!);
        EmitRead(il, s_read, field.FieldType, index: 2);
        il.Emit(field.IsStatic ? OpCodes.Stsfld : OpCodes.Stfld, field);
        EmitResults(il, []);
        return code.CreateDelegate<LuaCall>(Array.Empty<object?>());
    }

    /// <summary>Compiles an assignment to a static property that has no setter, but whose getter returns a reference.</summary>
    public static LuaCall Setter(MethodInfo refGetter)
    {
        DynamicMethod code = NewMethod(refGetter);
        ILGenerator il = code.GetILGenerator();
        Type type = refGetter.ReturnType.GetElementType()!;
        il.Emit(OpCodes.Call, refGetter);
        EmitRead(il, s_read, type, index: 2);
        il.Emit(OpCodes.Stobj, type);
        EmitResults(il, []);
        return code.CreateDelegate<LuaCall>(Array.Empty<object?>());
    }

    /// <summary>
    /// Compiles the code that runs when a delegate of this type is called. It passes the call on to the delegate's Lua function.
    /// </summary>
    public static DynamicMethod Callback(Type type)
    {
        if (s_callbacks.TryGetValue(type, out DynamicMethod? code)) return code;
        MethodInfo invoke = type.GetMethod("Invoke")!;
        if (!CanCall(invoke) || Array.Exists(invoke.GetParameters(), p => p.ParameterType.IsByRef))
            throw new LuaException($"a Lua function can't be converted to {ScriptTypes.NameOf(type)}");

        Type[] parameters = Array.ConvertAll(invoke.GetParameters(), p => p.ParameterType);
        code = new DynamicMethod(type.Name, invoke.ReturnType, [typeof(LuaFunction), .. parameters], typeof(LuaCallCompiler).Module, skipVisibility: true);
        ILGenerator il = code.GetILGenerator();
        LocalBuilder stack = il.DeclareLocal(typeof(nint));
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Call, FunctionMethod(nameof(LuaFunction.Start)));
        il.Emit(OpCodes.Stloc, stack);
        for (int i = 0; i < parameters.Length; i++)
        {
            il.Emit(OpCodes.Ldarg_0);
            il.Emit(OpCodes.Ldloc, stack);
            il.Emit(OpCodes.Ldarg, i + 1);
            il.Emit(OpCodes.Call, FunctionMethod(nameof(LuaFunction.PushArgument)).MakeGenericMethod(parameters[i]));
        }
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldloc, stack);
        il.Emit(OpCodes.Ldc_I4, parameters.Length);
        il.Emit(OpCodes.Call, invoke.ReturnType == typeof(void)
            ? FunctionMethod(nameof(LuaFunction.Finish))
            : FunctionMethod(nameof(LuaFunction.FinishWithResult)).MakeGenericMethod(invoke.ReturnType));
        il.Emit(OpCodes.Ret);
        return s_callbacks[type] = code;
    }

    private static MethodInfo StateMethod(string name) =>
        typeof(LuaState).GetMethod(name, BindingFlags.Instance | BindingFlags.Static | BindingFlags.NonPublic)!;

    private static MethodInfo FunctionMethod(string name) =>
        typeof(LuaFunction).GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)!;

    private static DynamicMethod NewMethod(MemberInfo member) =>
        new(member.Name, typeof(int), s_signature, typeof(LuaCallCompiler).Module, skipVisibility: true);

    private static void EmitSelf(ILGenerator il, Type type)
    {
        Label isOne = il.DefineLabel();
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4_1);
        il.Emit(OpCodes.Call, s_objectAt);
        il.Emit(OpCodes.Isinst, type);
        il.Emit(OpCodes.Dup);
        il.Emit(OpCodes.Brtrue, isOne);
        il.Emit(OpCodes.Call, s_throwNoObject);
        il.MarkLabel(isOne);
        // Structs are stored boxed. Unbox returns a reference into the box, so that a method can modify the stored struct.
        if (type.IsValueType) il.Emit(OpCodes.Unbox, type);
    }

    private static void EmitArgument(ILGenerator il, ParameterInfo parameter, Type type, int index, object?[] defaults)
    {
        if (parameter.IsDefined(typeof(ParamArrayAttribute)))
        {
            EmitRead(il, s_readRest, type.GetElementType()!, index);
            return;
        }
        if (!parameter.IsOptional)
        {
            EmitRead(il, s_read, type, index);
            return;
        }

        defaults[parameter.Position] = parameter.DefaultValue ?? (type.IsValueType ? Activator.CreateInstance(type) : null);
        Label given = il.DefineLabel(), done = il.DefineLabel();
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Call, s_isMissing);
        il.Emit(OpCodes.Brfalse, given);
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Ldc_I4, parameter.Position);
        il.Emit(OpCodes.Ldelem_Ref);
        il.Emit(OpCodes.Unbox_Any, type);
        il.Emit(OpCodes.Br, done);
        il.MarkLabel(given);
        EmitRead(il, s_read, type, index);
        il.MarkLabel(done);
    }

    /// <summary>Stores the collection that was read last, and a copy of its entries. The collection stays on the stack.</summary>
    private static (int Index, LocalBuilder Collection, LocalBuilder Before) EmitCopy(ILGenerator il, Type type, int index)
    {
        LocalBuilder collection = il.DeclareLocal(type), before = il.DeclareLocal(s_entriesOfTable.ReturnType);
        il.Emit(OpCodes.Dup);
        il.Emit(OpCodes.Stloc, collection);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Ldloc, collection);
        il.Emit(OpCodes.Call, s_entriesOfTable);
        il.Emit(OpCodes.Stloc, before);
        return (index, collection, before);
    }

    private static void EmitRead(ILGenerator il, MethodInfo reader, Type type, int index)
    {
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Ldarg_2);
        il.Emit(OpCodes.Ldc_I4, index);
        il.Emit(OpCodes.Call, reader.MakeGenericMethod(type));
    }

    private static void EmitResults(ILGenerator il, List<LocalBuilder> places)
    {
        foreach (LocalBuilder place in places)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldarg_2);
            il.Emit(OpCodes.Ldloc, place);
            il.Emit(OpCodes.Call, s_push.MakeGenericMethod(place.LocalType));
        }
        il.Emit(OpCodes.Ldc_I4, places.Count);
        il.Emit(OpCodes.Ret);
    }
}
