using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>In a develop run content has no version.</summary>
public sealed class DevLoadVersionTask(string appVersionPath, string dynamicVersionPath) : LoadVersionTask(appVersionPath, dynamicVersionPath)
{
    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        yield return null;
        Success = true;
    }
}
