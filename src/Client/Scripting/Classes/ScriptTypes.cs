using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// The types that scripts may use: the public types of the client and the engine, and the collections, tuples and vectors
/// of .NET. Scripts can hold and pass on objects of other types, but not use their members.
/// </summary>
internal static class ScriptTypes
{
    private static readonly List<Assembly> s_assemblies = [typeof(EngineObject).Assembly, typeof(ScriptTypes).Assembly];

    private static readonly Type[] s_values =
        [typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(Matrix4x4)];

    private static readonly Type[] s_roots = [typeof(object), typeof(ValueType), typeof(Enum)];

    private static readonly HashSet<string> s_namespaces = [];

    static ScriptTypes()
    {
        foreach (Type type in s_assemblies.SelectMany(a => a.GetExportedTypes()).Concat(s_values)) AddNamespace(type.Namespace);
    }

    /// <summary>The top-level namespaces, which are global variables in scripts.</summary>
    public static IEnumerable<string> Roots => s_namespaces.Where(n => !n.Contains('.'));

    public static bool IsNamespace(string name) => s_namespaces.Contains(name);

    /// <summary>Gives scripts access to the public types of another assembly.</summary>
    public static void Open(Assembly assembly)
    {
        if (s_assemblies.Contains(assembly)) return;
        s_assemblies.Add(assembly);
        foreach (Type type in assembly.GetExportedTypes()) AddNamespace(type.Namespace);
    }

    public static Type? Find(string fullName) =>
        s_assemblies.Select(a => a.GetType(fullName)).FirstOrDefault(t => t is { IsGenericType: false } && IsOpen(t))
        ?? Array.Find(s_values, t => t.FullName == fullName);

    public static bool IsOpen(Type type)
    {
        if (!type.IsVisible) return false;
        if (type.IsArray || type == typeof(Array) || type.IsSubclassOf(typeof(Delegate))) return true;
        // Excludes classes whose base class is closed to scripts. Otherwise, a class derived from Stream, for example, would let scripts
        // use Stream's members.
        if (s_assemblies.Contains(type.Assembly)) return type.BaseType is not { } parent || s_roots.Contains(parent) || IsOpen(parent);
        if (type.IsAssignableTo(typeof(ITuple))) return true;
        return type.Namespace is "System.Collections" or "System.Collections.Generic" or "System.Collections.ObjectModel"
            || Array.IndexOf(s_values, type) >= 0;
    }

    /// <summary>
    /// Returns the types whose members scripts can use on an object of this type: the type itself and its base classes, unless scripts
    /// can't access them. For interfaces and non-public classes, the interfaces that they implement are included, too.
    /// </summary>
    public static IEnumerable<Type> OpenParts(Type type)
    {
        for (Type? part = type; part != null; part = part.BaseType)
        {
            if (IsOpen(part)) yield return part;
        }
        if (type.IsVisible && !type.IsInterface) yield break;
        foreach (Type part in type.GetInterfaces().Where(IsOpen)) yield return part;
    }

    /// <summary>Returns a type's name as written in scripts. Scripts can't name generic types, so those are written as in C#.</summary>
    public static string NameOf(Type type)
    {
        if (!type.IsGenericType) return (type.FullName ?? type.Name).Replace('+', '.');
        return $"{type.Namespace}.{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>";
    }

    private static void AddNamespace(string? name)
    {
        while (!string.IsNullOrEmpty(name) && s_namespaces.Add(name))
            name = name.Contains('.') ? name[..name.LastIndexOf('.')] : null;
    }
}
