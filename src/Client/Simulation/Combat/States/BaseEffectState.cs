using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Something that a skill has laid on a role for a time.</summary>
public abstract class BaseEffectState : BaseComponent
{
    public EffectStateType Type;
    public EffectStateMeta? MetaEffectState;
    public ActionMeta? MetaAction;
    public ProjectileMeta? MetaProjectile;
    public EffectMeta? MetaEffect;

    /// <summary>Whose skill laid it.</summary>
    public Role? TriggerRole;
    public int skillOpType;
    public int sequenceID;
    public int actionID;
    public ObjectDictionary? Context;
    public BulletMeta? MetaBullet;
    public FixVec3 BombCoord;
    public List<Role>? Targets;
    public int LeftFrame;

    public void SetGfxVisiable(bool value) { }
}
