using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Succeeds without loading anything, so both versions stay empty: content has no version in development mode.</summary>
public sealed class DevLoadVersionTask(string appVersionPath, string dynamicVersionPath) : LoadVersionTask(appVersionPath, dynamicVersionPath)
{
    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        yield return null;
        Success = true;
    }
}
