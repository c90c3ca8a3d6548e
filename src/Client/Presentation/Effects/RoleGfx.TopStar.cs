/*
 * Creates the effects of the star above a role's head when Init runs, and then plays and stops
 * them by name.
 */
using System.Collections.Generic;

namespace Game;

// Visual effects for the star that is displayed above a role's head.
public partial class RoleGfx
{
    public readonly Dictionary<string, RoleGfxState> mapTopStarGfxStates = [];

    private void initTopStar()
    {
        // Without a star object, the dictionary stays empty, and playing or stopping does nothing.
        if (view.GoTopStar is not { } star) return;
        foreach (string name in GameGfx.s_gfxTopStarCommonNames)
        {
            if (GfxUtil.Make(GamePath.GetRoleGfxPrefabPath(name), star, Size) is not { } made) continue;
            RoleGfxState state = new(this, new GfxParam(), made);
            state.Freeze();
            mapTopStarGfxStates[name] = state;
        }
    }

    public void PlayTopStarGfx(string gfxName) => mapTopStarGfxStates.GetValueOrDefault(gfxName)?.Play();

    public void StopTopStarGfx(string gfxName)
    {
        if (mapTopStarGfxStates.GetValueOrDefault(gfxName) is not { } state) return;
        state.pts?.Stop();
        // Only pauses the animator. The object stays active.
        state.Freeze();
    }
}
