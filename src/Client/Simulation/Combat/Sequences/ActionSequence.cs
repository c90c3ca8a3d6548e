using QVEngine.LuaType;

namespace Game;

/// <summary>What can let a running skill go on with another of its actions.</summary>
public enum SkillJumpType { Complete, DamageHP, Interrupted, ShiftComplete, CurveComplete, Move, Use, Count }

/// <summary>A skill while it runs: one action after the other.</summary>
public partial class ActionSequence : BaseData
{
    public Role triggerRole = null!;
    public SkillType skillType;
    public int skillOpType;

    public ActionSequence(string name) => this.name = name;

    public ObjectDictionary Context { get; } = new();

    public void Init(Role trigger, SkillType skillType, int skillOpType) =>
        (triggerRole, this.skillType, this.skillOpType) = (trigger, skillType, skillOpType);

    public void AddAction(SkillAction action) { }

    /// <summary>Copies what the skill was started with.</summary>
    public void SetContext(ObjectDictionary cxt) { }
    public void Start() { }
    public bool IsRunning() => false;
    public bool IsReceiveJump(SkillJumpType type) => false;

    /// <summary>Goes on with the action to which the event leads from the current one.</summary>
    public void NextAction(int eventID, ObjectDictionary cxt, bool completeProjectile) { }
}
