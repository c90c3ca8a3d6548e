using QVEngine.LuaType;

namespace Game;

/// <summary>One action of a skill.</summary>
public partial class SkillAction(Role trigger, ActionMeta am, SkillBaseMeta sm) : BaseData
{
    public readonly Role trigger = trigger;
    public readonly ActionMeta metaAction = am;
    public readonly SkillBaseMeta metaSkill = sm;

    public void Init(ObjectDictionary cxt, int skillOpType, int sequenceID) { }
}
