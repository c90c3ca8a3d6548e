/*
 * Builds a bullet's effects from its list of GfxParam entries and switches them by animation name.
 * Init has to run first: it fills mapGfxStates through Add, which leaves each effect frozen until
 * PlayGfx restarts it. PlayGfx, StopGfx and SetGfxActive look up the state by name and do nothing
 * if there is none, so a bullet needs no effect for a phase.
 */
using System.Collections.Generic;
using System.Linq;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The visual effects of a bullet, one for each phase of its flight. Because bullets are pooled, their effects are only created once.
/// </summary>
/// <param name="name_bullet">The bullet's name, which is also the name of the asset file with its effects.</param>
public class BulletGfx(WorldObjectView view, string name_bullet) : WorldObjectGfx(view)
{
    public readonly Dictionary<string, BulletGfxState> mapGfxStates = [];

    public override void Init()
    {
        foreach (GfxParam gfx in GfxScriptObjectManager.Init_BulletGSO(name_bullet)?.gfxParamList ?? [])
        {
            if (!gfx.gfxBattle) continue;
            if (gfx.attachType is GfxAttachType.Bone or GfxAttachType.Ground)
            {
                GameUtil.LogError($"BulletGfx.initScriptGfx: Wrong bullet gfx attach type: {gfx.attachType}, gfxName: {gfx.gfxName}, gfxAnimName: {gfx.gfxAnimName}", GameUtil.CHANNEL_COMMON, true);
                // Ends the whole setup, not just this entry: effects added so far stay usable, but
                // later entries in the list aren't created.
                return;
            }
            Add(gfx);
        }
    }

    private void Add(GfxParam gfx)
    {
        if (GfxUtil.Make(gfx, view, 1) is not { } made) return;
        Animator[] animators = [.. made.Below<Animator>(includeInactive: true)];
        if (animators.Length > 1) GameUtil.LogError($"BulletGfx.initScriptGfx: Bullet gfx: , gfxName: {gfx.gfxName}, gfxAnimName: {gfx.gfxAnimName} can only has one animator, now has: {animators.Length}", GameUtil.CHANNEL_COMMON, true);
        BulletGfxState state = new(gfx, made) { anim = animators.FirstOrDefault() };
        if (state is { pts: null, anim: null }) return;
        state.Freeze();
        // The first entry for an animation wins. For a second one, TryAdd returns false, so the
        // object just made is destroyed and an error is logged. A dictionary key can't be null,
        // hence the fallback for a missing name.
        if (mapGfxStates.TryAdd(gfx.gfxAnimName ?? "", state)) return;
        made.Destroy();
        GameUtil.LogError($"BulletGfx.initScriptGfx: {name_bullet} has two effects for the animation \"{gfx.gfxAnimName}\": only the first one is used.", GameUtil.CHANNEL_COMMON, true);
    }

    public void PlayGfx(string name)
    {
        if (!mapGfxStates.TryGetValue(name, out BulletGfxState? state)) return;
        if (state.pts.Exists()) state.pts.Play();
        if (state.anim.Exists()) state.anim.Owner.Active = true;
        state.Restart();
    }

    public void StopGfx(string name)
    {
        if (!mapGfxStates.TryGetValue(name, out BulletGfxState? state)) return;
        if (state.pts.Exists()) state.pts.Stop();
        state.Freeze();
    }

    public void SetGfxActive(string name, bool enable)
    {
        if (mapGfxStates.TryGetValue(name, out BulletGfxState? state)) state.SetActive(enable);
    }
}
