using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QVEngine;

internal enum ScriptMemberKind { None, Method, Getter, Constant }

/// <summary>
/// The members of a .NET type that scripts can use: either the instance members, or the static members and constructors. Each
/// member is compiled when a script first uses it.
/// </summary>
internal sealed class ScriptClass
{
    private static readonly Dictionary<(Type, bool), ScriptClass> s_classes = [];

    private static readonly Dictionary<string, string> s_operators = new()
    {
        ["op_Addition"] = "__add",
        ["op_Subtraction"] = "__sub",
        ["op_Multiply"] = "__mul",
        ["op_Division"] = "__div",
        ["op_Modulus"] = "__mod",
        ["op_UnaryNegation"] = "__unm",
        ["op_LessThan"] = "__lt",
        ["op_LessThanOrEqual"] = "__le",
    };

    private readonly Type _type;
    private readonly Dictionary<string, List<MemberInfo>> _members = [];

    private ScriptClass(Type type, bool ofType)
    {
        _type = type;
        IsOfType = ofType;
        BindingFlags flags = BindingFlags.Public | BindingFlags.DeclaredOnly | (ofType ? BindingFlags.Static : BindingFlags.Instance);
        foreach (Type part in ScriptTypes.OpenParts(type))
        {
            foreach (MemberInfo member in part.GetMembers(flags)) Add(member);
        }
    }

    /// <summary>
    /// True if this object contains the type's static members and constructors, false if it contains the instance members.
    /// </summary>
    public bool IsOfType { get; }

    public IEnumerable<string> Names => _members.Keys;

    public static ScriptClass Of(Type type, bool ofType)
    {
        if (!s_classes.TryGetValue((type, ofType), out ScriptClass? found))
            s_classes[(type, ofType)] = found = new ScriptClass(type, ofType);
        return found;
    }

    public override string ToString() => ScriptTypes.NameOf(_type);

    /// <summary>
    /// Finds a member that a script reads. Returns a method for the script to call, a getter that returns the value, or the value of
    /// a constant. If there is no readable member with this name, returns the kind None.
    /// </summary>
    public (ScriptMemberKind Kind, LuaCall? Call, object? Value) Find(string name)
    {
        if (!_members.TryGetValue(name, out List<MemberInfo>? members)) return default;
        return members[0] switch
        {
            FieldInfo { IsLiteral: true } constant => (ScriptMemberKind.Constant, null, constant.GetValue(null)),
            FieldInfo field => (ScriptMemberKind.Getter, LuaCallCompiler.Getter(field), null),
            PropertyInfo { GetMethod: { IsPublic: true } getter } => (ScriptMemberKind.Getter, LuaCallCompiler.Method(getter), null),
            MethodInfo => (ScriptMemberKind.Method, CallOf(members), null),
            Type nested => (ScriptMemberKind.Constant, null, nested),
            _ => default,
        };
    }

    public LuaCall? FindSetter(string name)
    {
        if (!_members.TryGetValue(name, out List<MemberInfo>? members)) return null;
        return members[0] switch
        {
            FieldInfo { IsLiteral: false, IsInitOnly: false } field => LuaCallCompiler.Setter(field),
            PropertyInfo { SetMethod: { IsPublic: true } setter } => LuaCallCompiler.Method(setter, onClass: IsOfType),
            PropertyInfo { PropertyType.IsByRef: true, GetMethod: { IsPublic: true, IsStatic: true } leader } => LuaCallCompiler.Setter(leader),
            _ => null,
        };
    }

    /// <summary>
    /// Returns the metamethods, with the names that Binding.lua expects. For the type itself, this is only __call, which calls a
    /// constructor. For its instances, these are the operators, indexers and so on.
    /// </summary>
    public IEnumerable<(string Event, LuaCall Call)> FindEvents()
    {
        if (IsOfType)
        {
            List<MethodBase> constructors = FindConstructors();
            if (constructors.Count > 0) yield return ("__call", new LuaOverloads(constructors, onClass: true).Call);
            yield break;
        }

        if ((FindMethod("get_Count") ?? FindMethod("get_Length")) is { } length) yield return ("__len", length);
        if (FindItemReader() is { } reader) yield return ("get_item", reader);
        if (FindItemWriter() is { } writer) yield return ("set_item", writer);
        if (_type.IsSubclassOf(typeof(Delegate)) && FindMethod("Invoke") is { } invoke) yield return ("__call", invoke);
        if (_type.IsValueType) yield return ("__eq", CallOf([ScriptItems.Method(nameof(ScriptItems.AreEqual))]));
        if (!ScriptTypes.IsOpen(_type)) yield break;
        foreach (var methods in _type.GetMember("op_*", MemberTypes.Method, BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy).GroupBy(m => m.Name))
        {
            if (s_operators.TryGetValue(methods.Key, out string? name)) yield return (name, CallOf(methods));
        }
    }

    private List<MethodBase> FindConstructors()
    {
        if (_type.IsAbstract || _type.IsSubclassOf(typeof(Delegate)) || !ScriptTypes.IsOpen(_type)) return [];
        List<MethodBase> constructors = [.. _type.GetConstructors().Where(LuaCallCompiler.CanCall)];
        if (_type.IsValueType) constructors.Add(ScriptItems.Method(nameof(ScriptItems.Zero), _type));
        return constructors;
    }

    private LuaCall? FindItemReader()
    {
        if (_type.IsSZArray) return CallOf([ScriptItems.Method(nameof(ScriptItems.Element), _type.GetElementType()!)]);
        Type? map = Array.Find(_type.GetInterfaces(), i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IDictionary<,>));
        return map != null ? CallOf([ScriptItems.Method(nameof(ScriptItems.Lookup), map.GetGenericArguments())]) : FindMethod("get_Item");
    }

    private LuaCall? FindItemWriter() =>
        _type.IsSZArray ? CallOf([ScriptItems.Method(nameof(ScriptItems.SetElement), _type.GetElementType()!)]) : FindMethod("set_Item");

    private LuaCall? FindMethod(string name) => _members.TryGetValue(name, out List<MemberInfo>? methods) ? CallOf(methods) : null;

    private static LuaCall CallOf(IEnumerable<MemberInfo> methods) => new LuaOverloads(methods.Cast<MethodBase>()).Call;

    private void Add(MemberInfo member)
    {
        bool usable = member switch
        {
            ConstructorInfo or EventInfo => false,
            MethodInfo method => LuaCallCompiler.CanCall(method),
            FieldInfo field => LuaCallCompiler.CanPass(field.FieldType),
            PropertyInfo property => property.GetIndexParameters().Length == 0 && LuaCallCompiler.CanPass(property.PropertyType),
            _ => IsOfType,
        };
        if (!usable) return;

        // The members of derived types are added first, and hide members of their base types with the same name. Methods with different
        // parameters are an exception: they are added as overloads.
        if (!_members.TryGetValue(member.Name, out List<MemberInfo>? known)) _members[member.Name] = [member];
        else if (member is MethodInfo method && known[0] is MethodInfo && !known.Exists(k => HaveSameParameters((MethodInfo)k, method)))
            known.Add(member);
    }

    private static bool HaveSameParameters(MethodInfo a, MethodInfo b) =>
        a.GetParameters().Select(p => p.ParameterType).SequenceEqual(b.GetParameters().Select(p => p.ParameterType));
}
