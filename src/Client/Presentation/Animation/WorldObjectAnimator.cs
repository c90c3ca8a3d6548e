/*
 * Forwards animation calls to the animator of one scene object. Subclasses pass that object to
 * Attach from Init; until then the animator is null and calls have no effect. Methods that take a
 * name convert it with Animator.Id and continue in their id counterparts, where the animator is
 * checked. Playing by id or name ends in SetAnimTimeByID.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Base class for the animations of an object's view. If the view has no animator, all methods do nothing.</summary>
public abstract class WorldObjectAnimator(WorldObjectView view)
{
    public WorldObjectView view = view;
    public WorldObjectModel model => view.model;
    public Animator? animator;
    public IReadOnlyList<AnimatorParameter> animParams = [];

    public abstract void Destroy();
    public abstract void Init();
    public virtual void Render(float dt) { }

    /// <summary>Sets the scene object whose animator plays the animations.</summary>
    protected void Attach(SceneObject? o)
    {
        animator = o.Exists() ? o.Get<Animator>() : null;
        // Falls back to an empty list, so that HasAnimParam can loop without a null check.
        animParams = animator?.Parameters ?? [];
    }

    /// <summary>
    /// Both kind and name must match, so a trigger isn't found when a bool of the same name is
    /// requested.
    /// </summary>
    public bool HasAnimParam(string name, AnimatorParameterKind kind)
    {
        for (int i = 0; i < animParams.Count; i++)
        {
            if (animParams[i].Kind == kind && animParams[i].Name == name) return true;
        }
        return false;
    }

    /// <param name="normalize">The normalized start time, from 0 to 1. Negative values count as 0.</param>
    public void PlayAnimByID(int id, float normalize) => SetAnimTimeByID(id, normalize > 0 ? normalize : 0, 0);
    /// <summary>
    /// RoleAnimator overrides this to choose between layers 0 and 1; here the layer is 0.
    /// </summary>
    public virtual void PlayAnimByName(string name, float normalize) => PlayAnimByID(Animator.Id(name), normalize);

    /// <summary>
    /// Passes the time on unchanged, whereas PlayAnimByID first turns -0.5 into 0.
    /// </summary>
    public void SetAnimTimeByID(int id, float normalize, int layer)
    {
        if (animator.Exists()) animator.Play(id, layer, normalize);
    }

    public void SetAnimTimeByName(string name, float normalize, int layer) => SetAnimTimeByID(Animator.Id(name), normalize, layer);

    public void SetAnimSpeed(float speed)
    {
        if (animator.Exists()) animator.Speed = speed;
    }

    public void SetAnimTrigger(int id)
    {
        if (animator.Exists()) animator.SetTrigger(id);
    }

    public void ResetAnimTrigger(int id)
    {
        if (animator.Exists()) animator.ResetTrigger(id);
    }

    public void SetAnimTriggerByName(string key) => SetAnimTrigger(Animator.Id(key));

    public void SetAnimBool(int id, bool value)
    {
        if (animator.Exists()) animator.SetBool(id, value);
    }

    public void SetAnimBoolByName(string key, bool value) => SetAnimBool(Animator.Id(key), value);

    /// <summary>
    /// Without an animator the result is 0, which RoleAnimator.Init then takes as the role's basic
    /// animation.
    /// </summary>
    public int GetAnimInteger(int id) => animator.Exists() ? animator.GetInt(id) : 0;

    public void SetAnimInteger(int id, int value)
    {
        if (animator.Exists()) animator.SetInt(id, value);
    }

    public void SetAnimIntegerByName(string key, int value) => SetAnimInteger(Animator.Id(key), value);
}
