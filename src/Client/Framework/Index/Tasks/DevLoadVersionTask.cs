using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Content has no version in development mode, so this task loads nothing, leaves both versions empty and always succeeds.
/// </summary>
public sealed class DevLoadVersionTask(string appVersionPath, string dynamicVersionPath) : LoadVersionTask(appVersionPath, dynamicVersionPath)
{
    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        yield return null;
        Success = true;
    }
}
