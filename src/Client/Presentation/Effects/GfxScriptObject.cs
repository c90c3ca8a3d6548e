using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>An asset file with all visual effects of a role or bullet.</summary>
public sealed class GfxScriptObject : DataAsset
{
    public List<GfxParam> gfxParamList = [];

    public int GetGfxParamListCount() => gfxParamList.Count;

    public GfxParam? GetGfxParam(int index) => index >= 0 && index < gfxParamList.Count ? gfxParamList[index] : null;
}
