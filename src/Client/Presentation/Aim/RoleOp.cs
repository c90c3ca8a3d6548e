#pragma warning disable RS0030 // For views.

using System.Collections.Generic;

namespace Game;

/// <summary>Shows where a skill goes while its button is held.</summary>
public partial class RoleOp
{
    public OpMeta meta = null!;

    /// <summary>Its button.</summary>
    public UIJoystick_Skill uiJoystick = null!;

    /// <summary>Names the files that a skill's picture needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, SkillMeta meta) { }

    public void Init(RoleSkill skill) { }
    public void Destroy() { }

    /// <summary>Gives it the button that it listens to.</summary>
    public void AttachUIJoystick(UIJoystick_Skill joystick) => uiJoystick = joystick;
    public void Simulate() { }
    public void Render(float dt) { }
    public void SetSkillOpState(bool enable) { }

    // The player of this machine aims.
    public virtual void BeginOp(bool enable) { }
    public virtual void ProcessOp(bool enable, bool end, int holdTime) { }
    public virtual void EndOp(bool enable) { }

    /// <summary>In whole degrees on the screen, or -1 when the skill has no aim.</summary>
    public virtual int GetDirAngle() => -1;

    /// <summary>In hundredths, or -1.</summary>
    public virtual int GetDirLength() => -1;

    // Somebody else aims.
    public virtual void UpdateSkillStart(int dir, int dirLen, int holdTime) { }
    public virtual void UpdateSkillProcess(int dir, int dirLen, int holdTime) { }
    public virtual void UpdateSkillCancel(int dir, int dirLen, int holdTime) { }
}
