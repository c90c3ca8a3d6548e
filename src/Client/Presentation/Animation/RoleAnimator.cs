using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Plays a role's animations. The movement animation is chosen in every rendered frame. All others are triggered by battle events.
/// </summary>
public partial class RoleAnimator(RoleView view) : WorldObjectAnimator(view)
{
    /// <summary>Number of rendered frames for which the run animation continues after a role has stopped.</summary>
    public static int s_frameRun2Idle = 8;

    /// <summary>
    /// Maps the names of skill animations to their state ids, which are used to find the animator layer of an animation. Empty unless a
    /// modder's script fills it.
    /// </summary>
    public static readonly Dictionary<string, int> s_animRoleSkillNameHash = [];

    public static int[] s_animRoleCommonIDs = [], s_animRoleTriggerIDs = [], s_animRoleBoolIDs = [], s_animRoleIntegerIDs = [], s_animTopStarCommonIDs = [];

    public new RoleView view => (RoleView)base.view;
    public new RoleModel model => view.model;

    /// <summary>Rendered frames since the role last moved.</summary>
    public int frameIdle;

    /// <summary>The role's basic animation, such as running. It is played again after a hit animation has temporarily replaced it.</summary>
    public RoleAnimIntegerAnimationType animIntegerState;

    public Animator? m_TopStarAnim;

    static RoleAnimator() => InitAnimHash();

    /// <summary>Updates the ids of the animations and parameters, in case scripts have changed their names.</summary>
    public static void InitAnimHash()
    {
        s_animRoleCommonIDs = GameAnimation.IDs(GameAnimation.s_animRoleCommonNames);
        s_animRoleTriggerIDs = GameAnimation.IDs(GameAnimation.s_animRoleTriggerNames);
        s_animRoleBoolIDs = GameAnimation.IDs(GameAnimation.s_animRoleBoolNames);
        s_animRoleIntegerIDs = GameAnimation.IDs(GameAnimation.s_animRoleIntegerNames);
        s_animTopStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animTopStarCommonNames);
    }

    public override void Destroy() { }

    public override void Init()
    {
        Attach(view.GoHolder);
        m_TopStarAnim = view.GoTopStar.Exists() ? view.GoTopStar.Get<Animator>() : null;
        frameIdle = 0;
        animIntegerState = (RoleAnimIntegerAnimationType)GetRoleAnimInteger(RoleAnimIntegerType.Animation);
    }

    public override void Render(float dt)
    {
        if (model.HasState(StateType.Water))
        {
            Swim();
            return;
        }
        if (model.HasState(StateType.Shift) || model.HasState(StateType.Curve) || model.HasState(StateType.Fly)) return;
        // While the connection is interrupted, no logic frames arrive, so moving roles stand still.
        bool isStalled = GameLogic.s_renderDelay > 3 * GameLogic.s_interval;
        if (model.IsMove() && !isStalled)
        {
            Run();
            frameIdle = 0;
        }
        else if (++frameIdle > s_frameRun2Idle)
        {
            Idle();
            frameIdle = 0;
        }
    }

    public void Idle()
    {
        if (Change(RoleAnimIntegerAnimationType.Idle)) StopGfx_Run();
    }

    public void Run()
    {
        if (Change(RoleAnimIntegerAnimationType.Run)) PlayGfx_Run();
    }

    public void Swim()
    {
        if (Change(RoleAnimIntegerAnimationType.Swim)) StopGfx_Run();
    }

    /// <summary>Continues with the basic animation after a skill. A role that has stopped for the skill doesn't run on.</summary>
    public void EndSkill()
    {
        if (animIntegerState == RoleAnimIntegerAnimationType.Run && !model.IsMove()) Idle();
        else SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)animIntegerState);
    }

    private bool Change(RoleAnimIntegerAnimationType state)
    {
        if (animIntegerState == state) return false;
        animIntegerState = state;
        SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)state);
        return true;
    }

    public override void PlayAnimByName(string name, float normalize)
    {
        int layer = normalize > 0 && s_animRoleSkillNameHash.TryGetValue(name, out int id) && animator.Exists() && !animator.HasState(0, id) ? 1 : 0;
        SetAnimTimeByName(name, normalize > 0 ? normalize : 0, layer);
    }

    public void PlayRoleCommonAnim(RoleAnimCommonType type) => PlayRoleCommonAnim(type, 0);
    public void PlayRoleCommonAnim(RoleAnimCommonType type, float normalize) => PlayAnimByID(s_animRoleCommonIDs[(int)type], normalize);
    public void SetRoleAnimTrigger(RoleAnimTriggerType type) => SetAnimTrigger(s_animRoleTriggerIDs[(int)type]);
    public void ResetRoleAnimTrigger(RoleAnimTriggerType type) => ResetAnimTrigger(s_animRoleTriggerIDs[(int)type]);

    public void ResetAllRoleAnimTrigger()
    {
        foreach (int id in s_animRoleTriggerIDs) ResetAnimTrigger(id);
    }

    /// <summary>Resets all animation parameters, so that the role stands still.</summary>
    public void Calm()
    {
        ResetAllRoleAnimTrigger();
        foreach (int id in s_animRoleBoolIDs) SetAnimBool(id, false);
        SetRoleAnimInteger(RoleAnimIntegerType.Animation, (int)RoleAnimIntegerAnimationType.Idle);
    }

    public void SetRoleAnimBool(RoleAnimBoolType type, bool value) => SetAnimBool(s_animRoleBoolIDs[(int)type], value);
    public int GetRoleAnimInteger(RoleAnimIntegerType type) => GetAnimInteger(s_animRoleIntegerIDs[(int)type]);
    public void SetRoleAnimInteger(RoleAnimIntegerType type, int value) => SetAnimInteger(s_animRoleIntegerIDs[(int)type], value);
}
