using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A role's skill, with its configuration, cooldown and action sequence. A <see cref="Trigger"/> decides whether the role can use it.
/// </summary>
public abstract class RoleSkillBase(Role role, int skillOpType)
{
    /// <summary>The skill's configuration, or null if its id isn't in the tables.</summary>
    public SkillBaseMeta? meta;
    public readonly Role role = role;
    public ActionSequence? actionSeq;

    /// <summary>The skill's slot (a <see cref="SkillOpType"/>), or -1 if it has none.</summary>
    public readonly int skillOpType = skillOpType;
    public bool isInit;

    /// <summary>The remaining cooldown, in logic frames.</summary>
    public int skillCD;
    /// <summary>
    /// Total length of the current or most recent cooldown, in logic frames. Exception: during the initial cooldown, this is the length of
    /// the regular cooldown.
    /// </summary>
    public int skillRealCD;
    /// <summary>The configured regular cooldown, in logic frames.</summary>
    public int skillMetaCD;
    /// <summary>The configured initial cooldown in logic frames, which applies at the start of the battle and after a respawn.</summary>
    public int skillOnInitialCD;

    public int GetSkillCD() => skillCD;
    public int GetSkillRealCD() => skillRealCD;
    public int GetSkillMetaCD() => skillMetaCD;
    public bool IsSkillNotInCD() => skillCD <= 0;

#pragma warning disable RS0030 // For the skill buttons.
    public float GetSkillCDPercent() => skillRealCD <= 0 ? 0 : (float)skillCD / skillRealCD;
    public virtual void Render(float dt) { }
#pragma warning restore RS0030

    public virtual bool Init(int id)
    {
        meta = getMetaFromID(id);
        if (meta == null)
        {
            LogFailure("RoleSkillBase", $"Can not find skill id: {id} from meta datas !");
            return false;
        }
        initStatus(meta);
        initActionSeq(meta);
        ResetSkillCD();
        isInit = true;
        return true;
    }

    protected abstract SkillBaseMeta? getMetaFromID(int id);

    /// <summary>Enables the role events that the skill waits for.</summary>
    protected virtual void initStatus(SkillBaseMeta meta)
    {
        foreach (int eventID in meta.eventIDs) RoleModel.EnableStateMsg(eventID);
    }

    private void initActionSeq(SkillBaseMeta meta)
    {
        actionSeq = new ActionSequence(meta.name);
        actionSeq.Init(role, meta.type, skillOpType);
        foreach (ActionMeta step in meta.actions)
        {
            var action = new SkillAction(role, step, meta);
            action.Init(actionSeq.Context, skillOpType, actionSeq.id);
            actionSeq.AddAction(action);
        }
    }

    public virtual void Destroy()
    {
        GameLogic.s_actionQuene.Remove(actionSeq);
        actionSeq = null;
        isInit = false;
    }

    public void Reset() => ResetSkillCD();

    /// <summary>Starts the initial cooldown, which applies at the start of the battle and after a respawn.</summary>
    public void ResetSkillCD()
    {
        skillCD = skillOnInitialCD = meta!.cdOnInitial;
        skillRealCD = skillMetaCD = meta.cd;
    }

    public virtual void SetSkillCD(int cd) => skillCD = cd;

    public void Start(ObjectDictionary cxt)
    {
        if (actionSeq == null) return;
        if (actionSeq.IsRunning())
        {
            GameUtil.LogInfo("RoleSkillBase.Start: ActionSeq is not finished !", GameUtil.CHANNEL_SKILL, true);
            SkillLog.Refuse("RoleSkillBase.Start", role, meta, "the skill is still running");
            return;
        }
        actionSeq.SetContext(cxt);
        actionSeq.Start();
    }

    public virtual void Simulate() => checkCD();

    /// <summary>Counts down the cooldown. Does nothing before the match has started.</summary>
    private void checkCD()
    {
        if (GameMain.s_gameLogic.HasPreOver()) skillCD = Math.Max(skillCD - 1, 0);
    }

    public virtual void SetSkillState(bool enable) { }

    protected static void LogFailure(string type, string reason) =>
        GameUtil.LogError($"{type}.Init: {reason}", GameUtil.CHANNEL_SKILL, true);

    /// <summary>Registers the bullets and summons that the skill creates, so that their pools are filled before the battle.</summary>
    /// <param name="bSummon">Whether the skill belongs to a summon. If so, only its bullets are registered.</param>
    public static void LoadResByMeta(Dictionary<string, int> mapNames, SkillBaseMeta meta, SkinMeta skin, bool bSummon)
    {
        GameConfig config = GameMain.s_gameConfig;
        foreach (ActionMeta action in meta.actions)
        {
            foreach (BulletMeta bullet in action.projectile?.bullets ?? []) config.sceneConfig.bulletConfig.AddBulletItem(bullet.bulletId, skin, bullet.count);
            if (bSummon) continue;
            foreach (EffectMeta effect in action.effects)
            {
                if (effect is SummonEffectMeta summon) config.summonConfig.AddSummonItem(summon.summon_id, summon.count, skin);
            }
        }
    }
}
