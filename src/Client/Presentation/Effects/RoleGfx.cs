/*
 * Builds a role's effects from two lists, the common one and that of its skin, and lets callers
 * play, stop and place them by name. Init must run first: Add creates the objects and registers
 * them in mapGfxStates, where Find looks them up. Animation effects use the same dictionary, but
 * wait in _pending until Render starts them. Water and top star effects are created at the end of
 * Init and kept in their own collections. Destroy and BeforeMVP remove the registered effects and
 * the water effects.
 */
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A role's own effect, which is played in addition to the common effect of the same type. If the role has no such effect, bHas is false.
/// </summary>
public readonly record struct CommonExGfx(string gfxName, bool bHas);

/// <summary>Plays a role's visual effects by name. Unknown names are ignored.</summary>
public partial class RoleGfx(RoleView view) : WorldObjectGfx(view)
{
    /// <summary>
    /// The constructor only accepts a RoleView, so the cast succeeds unless the base field is
    /// replaced by another kind of view.
    /// </summary>
    public new RoleView view => (RoleView)base.view;
    public new RoleModel model => view.model;

    /// <summary>
    /// The key is the configured effect name, or an empty string if there is none.
    /// </summary>
    public readonly Dictionary<string, RoleGfxState> mapGfxStates = [];
    public readonly Dictionary<RoleGfxCommonType, CommonExGfx> mapCommonExGfxs = [];

    private float Size => model.meta.scale;

    public override void Init()
    {
        if (GfxScriptObjectManager.Init_RoleCommonGSO() is not { } common)
        {
            GameUtil.LogError("RoleGfx.Init: Role common gfx script object is null !", GameUtil.CHANNEL_COMMON, true);
            // This also skips the skin's own effects, the water effects and the top star effects.
            return;
        }
        Add(common, isCommon: true);
        string name = view.owner.config.metaSkin?.name_role ?? "";
        // A skin doesn't need its own list, so a missing asset isn't reported here.
        if (ResourceManagerUtil.HasAsset(GamePath.GetGfxRoleAssetPath(name)) && GfxScriptObjectManager.Init_RoleGSO(name) is { } own) Add(own, isCommon: false);
        // Runs after both lists were added, because it looks for the variants among the registered
        // effects. Types without a variant get no entry.
        for (RoleGfxCommonType type = 0; type < RoleGfxCommonType.Count; type++)
        {
            string variant = GameGfx.GetGfxRoleCommonExName(type, name);
            if (mapGfxStates.ContainsKey(variant)) mapCommonExGfxs.Add(type, new(variant, true));
        }
        initWater();
        initTopStar();
    }

    private void Add(GfxScriptObject list, bool isCommon)
    {
        foreach (GfxParam gfx in list.gfxParamList)
        {
            // Make comes last, so that no object is created for an entry that is filtered out.
            if (!gfx.gfxBattle || IsOtherRing(gfx.gfxName) || GfxUtil.Make(gfx, view, Size) is not { } made) continue;
            RoleGfxState state = new(this, gfx, made);
            if (state is { pts: null, anim: null }) continue;
            state.Freeze();
            if (isCommon) PlaceOverHead(state);
            // The first effect with a name wins. The common list is added first, so a skin's
            // effect can't replace a common one by using the same name. The duplicate object is
            // destroyed and an error is logged.
            if (mapGfxStates.TryAdd(gfx.gfxName ?? "", state)) continue;
            made.Destroy();
            GameUtil.LogError($"RoleGfx.initScriptGfx: There are two effects named \"{gfx.gfxName}\".", GameUtil.CHANNEL_COMMON, true);
        }
    }

    /// <summary>
    /// Returns whether the effect is a ring around the feet that this role must not show: the enemy ring on a friend, the friend ring on an
    /// enemy, or any ring on a role that should have none.
    /// </summary>
    private bool IsOtherRing(string? name)
    {
        bool isFriend = view.owner.IsTeammate();
        if (name == GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Enemy)) return isFriend || !model.meta.foot_gfx_visible;
        return name == GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Self) && (!isFriend || !model.meta.foot_gfx_visible);
    }

    private void PlaceOverHead(RoleGfxState state)
    {
        Fix height = model.meta.height;
        // The height is divided by the role's scale: height 3 at scale 1.5 gives an offset of 2.
        if (state.rgp.gfxName == GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Stun)) state.SetGfxPos(new Vector3(0, height.toFloat() / Size, 0));
        if (state.rgp.gfxName == GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_01)) state.SetGfxPos(new Vector3(0, height.toFloat() + 0.5f / Size, 0));
        // Uses only four tenths of the height: height 2 at scale 1 gives about 0.8.
        if (state.rgp.gfxName == GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Swim_Death_01)) state.SetGfxPos(new Vector3(0, (height * (Fix.create(4) / 10)).toFloat() / Size, 0));
    }

    public override void Destroy()
    {
        foreach (RoleGfxState state in mapGfxStates.Values) Remove(state);
        mapGfxStates.Clear();
        mapCommonExGfxs.Clear();
        // Otherwise, a later Render would still start delayed effects whose objects are destroyed.
        _pending.Clear();
        destroyWater();
    }

    /// <summary>Removes all effects that aren't used on the results screen.</summary>
    public void BeforeMVP()
    {
        foreach (RoleGfxState state in mapGfxStates.Values)
        {
            // Effects without an animation name are removed as well.
            if (state.rgp.gfxAnimName is "Show" or "Win" or "Lose" or "MVP") continue;
            Remove(state);
            // The state stays in the dictionary. StopAnim and ReplayOnAnim only compare these
            // references with null, so they must be cleared to keep both methods away from
            // destroyed objects.
            state.pts = null;
            state.anim = null;
        }
        destroyWater();
    }

    private static void Remove(RoleGfxState state)
    {
        // The object may already be gone, for example if BeforeMVP ran before Destroy.
        if (state.trans.Exists()) state.trans.Owner.Destroy();
    }

    private RoleGfxState? Find(string gfxName) => mapGfxStates.GetValueOrDefault(gfxName);

    public void PlayGfx(string gfxName) => Find(gfxName)?.Play();

    public void StopGfx(string gfxName)
    {
        if (Find(gfxName) is not { } state) return;
        if (state.pts.Exists())
        {
            state.pts.Stop();
            // Play activates the object again. An effect that only has an animator isn't hidden
            // here, just paused.
            state.pts.Owner.Active = false;
        }
        state.Freeze();
    }

    /// <summary>
    /// Unlike PlayGfx, this doesn't restart anything: the particle system isn't told to play, and
    /// the animator continues from where it was paused.
    /// </summary>
    public void SetGfxActive(string gfxName, bool b)
    {
        if (Find(gfxName) is not { } state || !state.trans.Exists()) return;
        state.trans.Owner.Active = b;
        if (state.anim.Exists()) state.anim.Speed = b ? 1 : 0;
    }

    /// <summary>
    /// The result is also null if the effect only has an animator, or if BeforeMVP removed it.
    /// </summary>
    public ParticleSystem? GetGfxPts(string gfxName) => Find(gfxName)?.pts;
    public bool HasGfx(string gfxName) => Find(gfxName) != null;
    public void SetGfxPos(string gfxName, Vector3 pos) => Find(gfxName)?.SetGfxPos(pos);
    public void SetGfxPosRot(string gfxName, Vector3 pos, Vector3 angle) => Find(gfxName)?.SetGfxPos(pos, angle);
    public void SetGfxPosRotScale(string gfxName, Vector3 pos, Vector3 angle, Vector3 scale) => Find(gfxName)?.SetGfxPos(pos, angle, scale);
    /// <summary>
    /// Returns null, not an entry with bHas set to false, if Init found no variant for the type.
    /// </summary>
    public CommonExGfx? GetCommonExGfx(RoleGfxCommonType type) => mapCommonExGfxs.TryGetValue(type, out CommonExGfx own) ? own : null;
}
