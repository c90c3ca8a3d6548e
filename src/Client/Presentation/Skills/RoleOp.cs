#pragma warning disable RS0030 // For views.

using System.Collections.Generic;

namespace Game;

/// <summary>Shows where a skill goes while its button is held.</summary>
public partial class RoleOp
{
    /// <summary>Names the files that a skill's picture needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, SkillMeta meta) { }

    public void Init(RoleSkill skill) { }
    public void Destroy() { }
    public void Simulate() { }
    public void Render(float dt) { }
    public void SetSkillOpState(bool enable) { }
}
