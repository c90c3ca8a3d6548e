using System;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Finds classes by the names used in content files: short names for the engine's classes, full names for all others.</summary>
internal static class ContentTypes
{
    public static Type? Find(string name, Type kind)
    {
        Type? type = typeof(ContentTypes).Assembly.GetType("Zorva.Engine." + name)
            ?? AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(found => found != null);
        return type != null && IsOf(kind, type) ? type : null;
    }

    /// <summary>Returns a suggestion for a misspelled class name, to append to an error message.</summary>
    public static string Offer(string name, Type kind) => NearestName.Offer(name,
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where assembly == typeof(ContentTypes).Assembly || Array.Exists(assembly.GetReferencedAssemblies(), other => other.Name == typeof(ContentTypes).Assembly.GetName().Name)
        from type in assembly.GetExportedTypes()
        where IsOf(kind, type)
        select assembly == typeof(ContentTypes).Assembly ? type.Name : type.FullName);

    private static bool IsOf(Type kind, Type type) => type is { IsPublic: true, IsAbstract: false } && kind.IsAssignableFrom(type);
}
