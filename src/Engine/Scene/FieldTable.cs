using System;
using System.Collections.Generic;
using System.Reflection;

namespace Zorva.Engine;

/// <summary>Excludes a public field or property from templates and copies.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>A field or property of a component or record that can be set in templates and is included in copies.</summary>
public sealed class StoredField
{
    private readonly MemberInfo _member;

    internal StoredField(MemberInfo member) => _member = member;

    public string Name => _member.Name;

    public Type Type => _member is FieldInfo info ? info.FieldType : ((PropertyInfo)_member).PropertyType;

    public object? Get(object owner) =>
        _member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)_member).GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_member is FieldInfo field) field.SetValue(owner, value);
        else ((PropertyInfo)_member).SetValue(owner, value);
    }
}

/// <summary>
/// The public fields and read-write properties of a type, starting with those of its base types.
/// </summary>
public sealed class FieldTable
{
    private static readonly Dictionary<Type, FieldTable> s_tables = [];

    private readonly Dictionary<string, StoredField> _byName = [];

    private FieldTable(Type type)
    {
        List<StoredField> fields = [];
        if (type.BaseType is { } above && above != typeof(object) && above != typeof(EngineObject)) fields.AddRange(Of(above).Fields);
        foreach (MemberInfo member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            if (IsStored(member)) fields.Add(new(member));
        }
        Fields = fields;
        foreach (StoredField field in fields) _byName[field.Name] = field;
    }

    public IReadOnlyList<StoredField> Fields { get; }

    public StoredField? Find(string name) => _byName.GetValueOrDefault(name);

    public static FieldTable Of(Type type)
    {
        if (!s_tables.TryGetValue(type, out FieldTable? table)) s_tables.Add(type, table = new(type));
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
