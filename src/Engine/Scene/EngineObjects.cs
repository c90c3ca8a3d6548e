using System.Diagnostics.CodeAnalysis;

namespace Zorva.Engine;

public static class EngineObjects
{
    /// <summary>Returns false for null and for destroyed objects. Use this instead of comparing with null.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? o) => o != null && !o.IsDestroyed;
}
