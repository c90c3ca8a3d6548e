using System;
using System.Collections.Generic;
using System.Reflection;

namespace Zorva.Engine;

/// <summary>Keeps a public field or property of a component out of files and copies.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>A value of a component that files set and copies take.</summary>
public sealed class ComponentField
{
    private readonly MemberInfo _member;

    internal ComponentField(MemberInfo member) => _member = member;

    public string Name => _member.Name;

    public Type Type => _member is FieldInfo info ? info.FieldType : ((PropertyInfo)_member).PropertyType;

    public object? Get(Component component) =>
        _member is FieldInfo field ? field.GetValue(component) : ((PropertyInfo)_member).GetValue(component);

    public void Set(Component component, object? value)
    {
        if (_member is FieldInfo field) field.SetValue(component, value);
        else ((PropertyInfo)_member).SetValue(component, value);
    }
}

/// <summary>
/// The values of a component type: its public fields and its properties that can be read and written,
/// those of the base types first.
/// </summary>
public sealed class FieldTable
{
    private static readonly Dictionary<Type, FieldTable> s_tables = [];

    private readonly Dictionary<string, ComponentField> _byName = [];

    private FieldTable(Type type)
    {
        List<ComponentField> fields = [];
        if (type != typeof(Component)) fields.AddRange(Of(type.BaseType!).Fields);
        foreach (MemberInfo member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            if (IsStored(member)) fields.Add(new(member));
        }
        Fields = fields;
        foreach (ComponentField field in fields) _byName[field.Name] = field;
    }

    public IReadOnlyList<ComponentField> Fields { get; }

    public ComponentField? Find(string name) => _byName.GetValueOrDefault(name);

    public static FieldTable Of(Type componentType)
    {
        if (!s_tables.TryGetValue(componentType, out FieldTable? table)) s_tables.Add(componentType, table = new(componentType));
        return table;
    }

    private static bool IsStored(MemberInfo member) => !member.IsDefined(typeof(NotStoredAttribute)) && member switch
    {
        FieldInfo field => !field.IsInitOnly,
        PropertyInfo property => property.GetMethod is { IsPublic: true } get && property.SetMethod is { IsPublic: true }
            && get.GetParameters().Length == 0 && get.GetBaseDefinition() == get,
        _ => false,
    };
}
