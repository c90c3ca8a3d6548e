#pragma warning disable RS0030 // For views.

using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>Shows a role.</summary>
public class RoleView : WorldObjectView
{
    private Role _owner = null!;
    private RoleModel _model = null!;

    /// <summary>What hides it from this player.</summary>
    public sealed class ActiveState
    {
        public bool IsInHole;
        public bool IsInGrass;
    }

    public readonly ActiveState state = new();

    // Each may be absent.
    public RoleAnimator? animator;
    public RoleGfx? gfx;
    public RoleUI? ui;

    public new Role owner { get => _owner; set => base.owner = _owner = value; }
    public new RoleModel model { get => _model; set => base.model = _model = value; }

    public static void InitEyes() { }

    /// <summary>Makes the role's objects in the scene. A role whose template is missing lives on unseen.</summary>
    public virtual void MakeHolder(SceneObject? parent)
    {
        GoHolder = NewPicture();
        if (GoHolder == null) return;
        float scale = model.meta.scale;
        GoHolder.Name = $"{owner.name}_{owner.NameCfg}_{owner.id}";
        if (parent != null) GoHolder.AttachToParent(parent);
        GameUtil.SetLocalScale(GoHolder, scale, scale, scale);
        GoView = GoHolder.Child(GamePath.s_strGameObjectViewName);
        GoEffect = new SceneObject(GamePath.s_strGameObjectEffectName, GoHolder);
    }

    protected virtual SceneObject? NewPicture() => GameUtil.InstantiateFromAssetName(owner.config.metaSkin?.path_role_prefab);

    /// <param name="value">Negative when it was hurt.</param>
    public virtual void AddHP(int value, ObjectDictionary? param) { }
    public virtual void Kill() { }
    public virtual void Die(HurtType reason) { }
    public virtual void Revive() { }
    public virtual void Reset() { }
    public virtual void SetActive(bool active) { }
    /// <summary>Shows or hides it, after a frame of the simulation.</summary>
    public virtual void CheckActive() { }

    /// <summary>Its picture alone: what hovers over it and its effects stay.</summary>
    public virtual void SetActive_Renderers(bool enable) { }
    public virtual void AfterReconnect() { }
    public virtual void BeforeMVP() { }
    public virtual void BeforeAccount(SceneObject places) { }

    /// <param name="normalize">Where in the animation it begins; -1 at its start.</param>
    public virtual void PlayImmediately(RoleAnimCommonType type, float normalize, float speed) { }
    public virtual void PlayImmediately(string name, float normalize, float speed) { }

    /// <summary>The animation of a skill, at once or only with the effects that hang on it.</summary>
    public virtual void PlaySkill(string value, bool animPlay, float normalize, float speed) { }

    /// <summary>The star over its head; none in battles without stars.</summary>
    public SceneObject? GoTopStar { get; protected set; }

    public virtual void ResetGotopStar() { }
    public virtual void SetTopStarVisible(bool enable) { }
    public virtual void SetTopStarRotation(float rotateY) { }
    public virtual void SetTopStarScale(float scale) { }
}
