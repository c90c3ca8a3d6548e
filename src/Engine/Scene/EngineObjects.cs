using System.Diagnostics.CodeAnalysis;

namespace Zorva.Engine;

public static class EngineObjects
{
    /// <summary>The one test for absence: false for null and for destroyed objects.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? o) => o != null && !o.IsDestroyed;
}
