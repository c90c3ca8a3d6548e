using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>All effects of a role or bullet, from a file.</summary>
public sealed class GfxScriptObject : DataAsset
{
    public List<GfxParam> gfxParamList = [];

    public int GetGfxParamListCount() => gfxParamList.Count;

    public GfxParam? GetGfxParam(int index) => index >= 0 && index < gfxParamList.Count ? gfxParamList[index] : null;
}
