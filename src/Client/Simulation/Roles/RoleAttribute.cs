using System;
using System.Collections.Generic;
using System.Reflection;

namespace Game;

/// <summary>A role attribute that the config tables can refer to by name, such as AttrSpeedBonus.</summary>
public sealed class RoleAttribute
{
    private static readonly Dictionary<string, RoleAttribute> s_byName = FindAll();

    private readonly Func<RoleModel, int> _get;
    private readonly Action<RoleModel, int> _set;

    private RoleAttribute(PropertyInfo property)
    {
        _get = property.GetMethod!.CreateDelegate<Func<RoleModel, int>>();
        _set = property.SetMethod!.CreateDelegate<Action<RoleModel, int>>();
    }

    public static IEnumerable<string> Names => s_byName.Keys;

    /// <summary>Returns an attribute by name, or null if it doesn't exist.</summary>
    public static RoleAttribute? Find(string name) => s_byName.GetValueOrDefault(name);

    /// <summary>Adds a value to the attribute of a role. Also updates the values that depend on the attribute.</summary>
    public void Add(RoleModel role, int value) => _set(role, _get(role) + value);

    private static Dictionary<string, RoleAttribute> FindAll()
    {
        var found = new Dictionary<string, RoleAttribute>();
        foreach (PropertyInfo property in typeof(RoleModel).GetProperties())
        {
            // Other properties, such as Hp, could exceed their limits.
            bool isAttribute = property.Name.StartsWith("Attr", StringComparison.Ordinal) || property.Name == nameof(RoleModel.VisionInGrass);
            if (isAttribute && property.PropertyType == typeof(int)) found.Add(property.Name, new(property));
        }
        return found;
    }
}
