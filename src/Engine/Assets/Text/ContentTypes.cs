using System;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Finds the classes that content files name: those of the engine layer by their short names, all others in full.</summary>
internal static class ContentTypes
{
    public static Type? Find(string name, Type kind)
    {
        Type? type = typeof(ContentTypes).Assembly.GetType("Zorva.Engine." + name)
            ?? AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(found => found != null);
        return type is { IsPublic: true, IsAbstract: false } && kind.IsAssignableFrom(type) ? type : null;
    }
}
