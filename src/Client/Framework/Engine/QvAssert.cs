/*
 * Logs an error for a false condition; Assert itself throws nothing.
 */
using Zorva.Engine;

namespace QVEngine;

public static class QvAssert
{
    public static void Assert(bool comparison)
    {
        if (!comparison) EngineLog.Write(LogKind.Error, "Assertion failed");
    }
}
