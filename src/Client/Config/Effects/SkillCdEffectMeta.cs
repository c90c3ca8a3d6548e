/*
 * Configures a change to the cooldown of one skill slot, with an integer amount and the slot read
 * by Read after the common fields.
 */
namespace Game;

/// <summary>A role's skill slot.</summary>
public enum SkillOpType { Skill1, Skill2, Skill3, Skill4, Skill5 }

public sealed class SkillCdEffectMeta : EffectMeta
{
    public int value;
    public SkillOpType skill_type;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        value = row.Int("value");
        skill_type = row.Kind<SkillOpType>("skill_type");
    }
}
