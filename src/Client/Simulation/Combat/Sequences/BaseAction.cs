using QVEngine.LuaType;

namespace Game;

/// <summary>Base class for actions, which are the steps of a skill.</summary>
public abstract class BaseAction : BaseData
{
    public readonly ActionMeta metaAction;
    public readonly ProjectileMeta metaProjectile;

    /// <summary>Named values that describe the running skill to formulas and event listeners. Shared by all actions of the skill.</summary>
    public ObjectDictionary context = null!;
    public int skillOpType;
    public int sequenceID;

    /// <summary>Logic frames simulated since the action started.</summary>
    public int frame;
    protected bool isStart;
    protected bool isComplete;

    private readonly bool[] isReceiveJumps = new bool[(int)SkillJumpType.Count];

    protected BaseAction(ActionMeta am)
    {
        metaAction = am;
        metaProjectile = am.projectile;
        for (int type = 0; type < isReceiveJumps.Length; type++)
        {
            int eventID = EventMessage.GetSkillJumpEventIDByIndex(type);
            isReceiveJumps[type] = am.nextActions.Exists(jump => jump.eventID == eventID);
        }
    }

    public bool IsStart() => isStart;
    public bool IsComplete() => isComplete;

    /// <summary>Returns whether an event of this type makes the skill continue with another action.</summary>
    public bool IsReceiveJump(SkillJumpType type) => isReceiveJumps[(int)type];

    public virtual void Clear() { }

    public virtual void Init(ObjectDictionary cxt, int skillOpType, int sequenceID) =>
        (context, this.skillOpType, this.sequenceID) = (cxt, skillOpType, sequenceID);

    /// <param name="bExeOnce">Whether to simulate the first logic frame immediately. Ignored here, but used by overrides.</param>
    public virtual void Start(bool bExeOnce)
    {
        frame = 0;
        isStart = true;
        isComplete = false;
    }

    public bool WillComplete() => frame >= metaAction.duration;

    public virtual void CompleteGfx() { }

    public virtual void Complete()
    {
        frame = 0;
        isStart = false;
        isComplete = true;
    }

    public void Simulate()
    {
        frame++;
        DoSimulate();
    }

    protected virtual void DoSimulate() { }
}
