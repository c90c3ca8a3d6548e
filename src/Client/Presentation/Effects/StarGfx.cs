/*
 * Creates a star's Appear effect on its holder object, and plays or stops it by name.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public class StarGfx(WorldObjectView view) : WorldObjectGfx(view)
{
    public readonly Dictionary<string, StarGfxState> mapStarGfxStates = [];

    public override void Init()
    {
        string name = GameGfx.GetGfxStarCommonName(StarGfxCommonType.Appear);
        // If the effect can't be created, the dictionary stays empty and later calls do nothing.
        if (GfxUtil.Make(GamePath.GetStarGfxPrefabPath(name), view.GoHolder, model.meta.scale) is not { } made) return;
        StarGfxState state = new(this, new GfxParam(), made);
        state.Freeze();
        mapStarGfxStates.Add(name, state);
    }

    public void PlayStarGfx(string gfxName)
    {
        if (mapStarGfxStates.TryGetValue(gfxName, out StarGfxState? state)) state.Play();
    }

    public void StopStarGfx(string gfxName)
    {
        if (!mapStarGfxStates.TryGetValue(gfxName, out StarGfxState? state)) return;
        if (state.pts.Exists()) state.pts.Stop();
        // Pauses the animator but leaves the object active. The next Play restarts the animation
        // from the beginning.
        state.Freeze();
    }
}
