using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The view of a role. Any of its parts, such as the body or the status display, may be missing.</summary>
public partial class RoleView : WorldObjectView
{
    /// <summary>Reasons why the local player can't see this role.</summary>
    public sealed class ActiveState(RoleView view)
    {
        public readonly RoleView view = view;
        public bool IsInHole;
        public bool IsInGrass;

        public bool Active
        {
            get
            {
                IsInGrass &= view.model.meta.grass_invisible;
                return !IsInGrass && !IsInHole;
            }
        }

        public void Clear() => IsInHole = IsInGrass = false;
    }

    public readonly ActiveState state;

    /// <summary>Whether the role was visible after the last logic frame.</summary>
    public new bool IsActive = true;

    public RoleView() => state = new(this);

    public new Role owner { get => (Role)base.owner; set => base.owner = value; }
    public new RoleModel model { get => (RoleModel)base.model; set => base.model = value; }
    public new RoleAnimator? animator { get => (RoleAnimator?)base.animator; set => base.animator = value; }
    public new RoleGfx? gfx { get => (RoleGfx?)base.gfx; set => base.gfx = value; }
    public new RoleUI? ui { get => (RoleUI?)base.ui; set => base.ui = value; }
    public new RoleAudio? audio { get => (RoleAudio?)base.audio; set => base.audio = value; }

    /// <summary>Creates the role's scene objects. If the template is missing, the role is invisible, but still has its effects.</summary>
    public void MakeHolder(SceneObject? parent)
    {
        GoHolder = NewPicture() ?? EmptyHolder();
        float scale = model.meta.scale;
        GoHolder.Name = $"{owner.name}_{owner.NameCfg}_{owner.id}";
        if (parent != null) GoHolder.AttachToParent(parent);
        GameUtil.SetLocalScale(GoHolder, scale, scale, scale);
        GoView = GoHolder.Child(GamePath.s_strGameObjectViewName);
        GoEffect = new SceneObject(GamePath.s_strGameObjectEffectName, GoHolder);
        GoGround = new SceneObject("Ground", GoEffect);
        if (GoView.Exists()) GoGround.Transform.LocalScale = GoView.Transform.LocalScale;
    }

    private static SceneObject EmptyHolder()
    {
        SceneObject holder = new("");
        _ = new SceneObject(GamePath.s_strGameObjectViewName, holder);
        return holder;
    }

    protected virtual SceneObject? NewPicture() => GameUtil.InstantiateFromAssetName(owner.config.metaSkin?.path_role_prefab);

    public override void Init()
    {
        initEye();
        base.Init();
    }

    public override void initProperty()
    {
        base.initProperty();
        IsActive = true;
        state.Clear();
        if (model.meta.grass_invisible) parseMats(GoHolder);
        ResetMat();
        initTopStar();
    }

    public override void initAnimator()
    {
        animator = new(this);
        animator.Init();
    }

    public override void initGfx()
    {
        gfx = new(this);
        gfx.Init();
    }

    public override void initUI()
    {
        ui = new(this);
        ui.Init();
    }

    public override void initAudio()
    {
        audio = new(this);
        audio.Init();
    }

    public override void Destroy()
    {
        base.Destroy();
        ui?.Destroy();
        audio?.Destroy();
        animator?.Destroy();
        gfx?.Destroy();
        (ui, audio, animator, gfx) = (null, null, null, null);
    }

    public override void Simulate()
    {
        base.Simulate();
        // During a jump, the role faces its movement, and before a skill starts, it already faces the target. A dead role lies where it has
        // room.
        if (model.Alive && Flight == null && _windUp.Name == null) Face(model.Facing);
        // The hit that killed the role may still push it towards an obstacle.
        if (!model.Alive && model.coord.toVector3() != _fallPlace) TurnToFall();
        ui?.Simulate();
    }

    /// <summary>Shows the role if the local player can see it, otherwise hides it. Called at the end of each logic frame.</summary>
    public void CheckActive()
    {
        bool active = state.Active;
        if (GoView.Exists()) GoView.Active = active;
        if (GoEffect.Exists()) GoEffect.Active = active;
        // Dead roles have no rings, so that players don't mistake them for living ones.
        if (GoGround.Exists()) GoGround.Active = model.Alive;
        // A role that travels underground isn't deep enough to hide its star.
        if (GoTopStar.Exists()) GoTopStar.Active = !model.HasState(StateType.Hole);
        ui?.CheckActive();
        if (active && !IsActive)
        {
            if (_skill.Name is { } skill) gfx?.ReplayOnAnim(skill, _skill.Passed);
            owner.SetGfxVisiable(true);
        }
        IsActive = active;
    }

    /// <summary>Returns whether a ray hits the role's body. Always false if the local player can't see the role.</summary>
    public bool IsUnder(Ray ray)
    {
        if (Invisible) return false;
        foreach (Renderer part in listRends)
        {
            if (part.IsRunning && RayCast.Hits(ray, part)) return true;
        }
        return false;
    }

    public override void Render(float dt)
    {
        base.Render(dt);
        RenderGrowth(dt);
        RenderGround(dt);
        RenderShine(dt);
        RenderRecoil(dt);
        RenderEyes();
        if (animator != null)
        {
            animator.Render(dt);
            RenderSkill(dt);
            RenderWindUp(dt);
        }
        gfx?.Render(dt);
        ui?.Render(dt);
        SlerpRotation(0.3f);
    }

    public override void caculateScale()
    {
        float scale = (ScaleLast + (ScaleCurrent - ScaleLast) * Ratio) * model.meta.scale;
        if (scale == ScaleReal) return;
        ScaleReal = scale;
        if (GoHolder.Exists()) GoHolder.Transform.LocalScale = new Vector3(scale);
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active) SetGrowth(Smallest);
        UpdateUI(active);
    }

    public override void SetActive_Renderers(bool enable)
    {
        base.SetActive_Renderers(enable);
        UpdateUI(enable);
    }

    private void UpdateUI(bool isSeen)
    {
        if (ui != null) ui.state.Invisible = isSeen && (!Invisible || owner.IsPlayer());
    }
}
