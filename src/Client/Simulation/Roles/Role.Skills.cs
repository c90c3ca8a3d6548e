using System;
using System.Collections.Generic;

namespace Game;

// The role's skills.
public partial class Role
{
    /// <summary>
    /// The active skills, indexed by <see cref="SkillOpType"/>. Scripts can store a tool's skill in the last slot with
    /// <see cref="SetSkillTool"/>.
    /// </summary>
    public RoleSkill?[] skills = new RoleSkill?[5];
    public List<RoleSkillPassive> skillPassives = [];
    public List<int> skillPassiveIDs = [];

    /// <summary>The skills of all tools in this game mode.</summary>
    public List<RoleSkillTool> skillTools = [];
    public Dictionary<int, RoleSkillTool> mapSkillTools = [];

    public virtual void initSkills(RoleMeta meta)
    {
        initSkill(meta);
        initSkillPassive(meta, true);
        initSkillTool(meta);
    }

    public void initSkill(RoleMeta meta)
    {
        for (int i = 0; i < meta.skill.Count && i < skills.Length; i++)
        {
            skills[i] = new RoleSkill(this, (SkillOpType)i);
            skills[i]!.Init(meta.skill[i]);
        }
    }

    /// <param name="bNeedMatch">Whether to include the passive skills that the game mode gives to all players and bots.</param>
    public void initSkillPassive(RoleMeta meta, bool bNeedMatch)
    {
        foreach (int skillID in meta.passive_skill) AddPassive(skillID);
        if (!bNeedMatch || GameLogic.s_match.modeMeta is not { } mode) return;
        foreach (int skillID in mode.passives) AddPassive(skillID);
    }

    private void AddPassive(int skillID)
    {
        var passive = new RoleSkillPassive(this);
        passive.Init(skillID);
        skillPassiveIDs.Add(skillID);
        skillPassives.Add(passive);
    }

    public void initSkillTool(RoleMeta meta)
    {
        if (GameLogic.s_match.GetSkillToolIDs() is not { } toolIDs) return;
        foreach (int skillID in toolIDs)
        {
            var tool = new RoleSkillTool(this, SkillOpType.Skill5);
            tool.Init(skillID);
            skillTools.Add(tool);
            mapSkillTools[skillID] = tool;
        }
    }

    /// <summary>Returns the number of logic frames until all running active skills of the role end, or int.MaxValue if that is unknown.</summary>
    public int SkillFramesLeft()
    {
        int left = 0;
        foreach (RoleSkill? skill in skills) left = Math.Max(left, skill?.actionSeq?.FramesLeft() ?? 0);
        return left;
    }

    private void SimulateSkills()
    {
        foreach (RoleSkill? skill in skills) skill?.Simulate();
        foreach (RoleSkillPassive passive in skillPassives) passive.Simulate();
    }

    private void DestroySkills()
    {
        foreach (RoleSkill? skill in skills) skill?.Destroy();
        foreach (RoleSkillPassive passive in skillPassives) passive.Destroy();
        foreach (RoleSkillTool tool in skillTools) tool.Destroy();
        skillPassives.Clear();
        skillTools.Clear();
        mapSkillTools.Clear();
    }

#pragma warning disable RS0030 // Visual only: dt is the duration of a rendered frame.
    public override void Render(float dt)
    {
        // Render the view first: it calculates the interpolation factor between logic frames, which the skill buttons also use.
        base.Render(dt);
        if (!model.Alive || !IsPlayer()) return;
        foreach (RoleSkill? skill in skills) skill?.Render(dt);
    }
#pragma warning restore RS0030

    /// <summary>Notifies the running skills that the role's movement input has changed. Some react by skipping to another action.</summary>
    public void SendSkillMoved() => sendSkillJump(EventMessageType.Skill_AJP_Move, SkillJumpType.Move, true, null);

    /// <summary>Notifies the role's other running skills that a skill has been used. Some react by skipping to another action.</summary>
    /// <param name="skill">The skill that has been used.</param>
    public void SendSkillUsed(RoleSkill skill) => sendSkillJump(EventMessageType.Skill_AJP_Use, SkillJumpType.Use, false, skill);

    protected void sendSkillJump(EventMessageType emType, SkillJumpType sjType, bool includeSelf, RoleSkill? skillTrigger)
    {
        foreach (RoleSkill? skill in skills)
        {
            if (skill != null && (includeSelf || skill != skillTrigger)) Jump(skill.actionSeq);
        }
        for (int i = 0; i < skillPassives.Count; i++) Jump(skillPassives[i].actionSeq);

        void Jump(ActionSequence? sequence)
        {
            if (sequence != null && sequence.IsReceiveJump(sjType)) GameMain.s_eventManager.Send((int)emType, sequence.Context);
        }
    }

    public RoleSkill? GetSkill(int skillID)
    {
        foreach (RoleSkill? skill in skills)
        {
            if (skill?.meta?.id == skillID) return skill;
        }
        return null;
    }

    public RoleSkillPassive? GetSkillPassive(int skillID)
    {
        foreach (RoleSkillPassive passive in skillPassives)
        {
            if (passive.meta?.id == skillID) return passive;
        }
        return null;
    }

    public RoleSkillPassive? GetSkillPassiveByTag(TagType type)
    {
        foreach (RoleSkillPassive passive in skillPassives)
        {
            if (passive.meta != null && SkillUtil.IsEnableTag(passive.meta, type)) return passive;
        }
        return null;
    }

    public RoleSkillTool? GetSkillTool() => skills[4] as RoleSkillTool;
    public void SetSkillTool(RoleSkillTool tool) => skills[4] = tool;

    /// <summary>Changes the look of the skill buttons, to show whether the skills can be used.</summary>
    public void SetSkillState(bool enable)
    {
        foreach (RoleSkill? skill in skills)
        {
            if (skill is { isInit: true }) skill.SetSkillState(enable);
        }
    }

    public void ResetSkill()
    {
        foreach (RoleSkill? skill in skills)
        {
            if (skill is { isInit: true }) skill.Reset();
        }
        foreach (RoleSkillPassive passive in skillPassives)
        {
            if (passive.isInit) passive.Reset();
        }
    }

    /// <summary>Does nothing, because the client doesn't display why a skill can't be used.</summary>
    public void SetSkillTip(string tip) { }
}
