using System.Collections.Generic;

namespace Game;

// The object's components: the movements of items and bullets, and the effect states of roles.
public abstract partial class WorldObject
{
    /// <summary>All components in the order in which they were attached.</summary>
    public readonly List<BaseComponent> Components = [];
    public readonly Dictionary<BaseComponent, int> mapComponents = [];

    private readonly List<BaseEffectState> listTempBES = [];
    private readonly ListWalk _walk = new();

    public BaseComponent? GetComponent(string name)
    {
        foreach (BaseComponent component in Components)
        {
            if (component.name == name) return component;
        }
        return null;
    }

    public bool HasComponent(string name) => GetComponent(name) != null;
    public bool HasComponent(BaseComponent component) => mapComponents.ContainsKey(component);

    /// <param name="unique">Whether to reject the component if one with the same name is already attached.</param>
    public void AddComponent(BaseComponent component, bool unique)
    {
        if (unique && HasComponent(component.name))
        {
            GameUtil.LogError($"WorldObject.AddComponent: The component: {component.name} is already existed !", GameUtil.CHANNEL_SKILL, true);
            return;
        }
        Components.Add(component);
        mapComponents[component] = 0;
        component.owner = this;
        component.OnAdd();
    }

    public void RemoveComponent(string name)
    {
        if (GetComponent(name) is { } component) RemoveComponent(component);
        else GameUtil.LogError($"WorldObject.RemoveComponent: The component: {name} is not existed !", GameUtil.CHANNEL_SKILL, true);
    }

    public void RemoveComponent(BaseComponent component)
    {
        component.OnRemove();
        Drop(component);
    }

    /// <summary>Removes a component without calling its <see cref="BaseComponent.OnRemove"/>.</summary>
    internal void Drop(BaseComponent component)
    {
        component.owner = null;
        mapComponents.Remove(component);
        int index = Components.IndexOf(component);
        if (index < 0) return;
        Components.RemoveAt(index);
        _walk.Left(index);
    }

    /// <param name="bDie">
    /// True if the object has died. Only components whose <see cref="BaseComponent.DieRemove"/> returns true are then removed.
    /// </param>
    public void RemoveAllComponents(bool bDie)
    {
        foreach (BaseComponent component in _walk.Backward(Components))
        {
            if (bDie && !component.DieRemove()) continue;
            if (component is BaseEffectState state) RemoveEffectState(state);
            else RemoveComponent(component);
        }
    }

    public int GetEffectStateCount(string name)
    {
        int count = 0;
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState && component.name == name) count++;
        }
        return count;
    }

    public int GetEffectStateCount(EffectStateType type)
    {
        int count = 0;
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState state && state.Type == type) count++;
        }
        return count;
    }

    /// <summary>Returns how many of the object's effect states have this configuration and were applied by the given role.</summary>
    public int GetEffectStateCount(EffectStateMeta meta, Role triggerRole)
    {
        int count = 0;
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState state && state.Type == meta.type && ReferenceEquals(state.MetaEffectState, meta) &&
                state.TriggerRole?.id == triggerRole.id) count++;
        }
        return count;
    }

    /// <summary>Replaces the contents of the list with all effect states of the given type, newest first.</summary>
    public void GetAllEffectState(EffectStateType type, List<BaseEffectState> list) => Collect(type, null, list);
    public void GetAllEffectState(EffectStateType type, Role triggerRole, List<BaseEffectState> list) => Collect(type, triggerRole, list);

    private void Collect(EffectStateType type, Role? triggerRole, List<BaseEffectState> list)
    {
        list.Clear();
        for (int i = Components.Count - 1; i >= 0; i--)
        {
            if (Components[i] is BaseEffectState state && state.Type == type && (triggerRole == null || state.TriggerRole?.id == triggerRole.id)) list.Add(state);
        }
    }

    /// <summary>Returns the effect state of the given type that ends first, or null if there is none.</summary>
    public BaseEffectState? GetEffectStateByMinLeftTime(EffectStateType type) => MinLeftTime(type, null);
    public BaseEffectState? GetEffectStateByMinLeftTime(EffectStateType type, Role triggerRole) => MinLeftTime(type, triggerRole);

    private BaseEffectState? MinLeftTime(EffectStateType type, Role? triggerRole)
    {
        Collect(type, triggerRole, listTempBES);
        RecordSort.By(listTempBES, static state => state.LeftFrame);
        BaseEffectState? first = listTempBES.Count > 0 ? listTempBES[0] : null;
        listTempBES.Clear();
        return first;
    }

    public bool HasEffectState(string name) => HasComponent(name);
    public bool HasEffectState(EffectStateType type) => Has(type, null);
    public bool HasEffectState(EffectStateType type, Role triggerRole) => Has(type, triggerRole);

    private bool Has(EffectStateType type, Role? triggerRole)
    {
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState state && state.Type == type && (triggerRole == null || state.TriggerRole?.id == triggerRole.id)) return true;
        }
        return false;
    }

    public void AddEffectState(BaseEffectState state) => AddComponent(state, false);

    public void RemoveEffectState(EffectStateType type)
    {
        foreach (BaseComponent component in _walk.Backward(Components))
        {
            if (component is BaseEffectState state && state.Type == type) RemoveEffectState(state);
        }
    }

    public void RemoveEffectState(string name)
    {
        foreach (BaseComponent component in _walk.Backward(Components))
        {
            if (component is BaseEffectState state && state.name == name) RemoveEffectState(state);
        }
    }

    public void RemoveEffectState(BaseEffectState state)
    {
        RemoveComponent(state);
        GameMain.s_states.DestroyEffectState(state);
    }

    public void RemoveAllEffectStates()
    {
        foreach (BaseComponent component in _walk.Backward(Components))
        {
            if (component is BaseEffectState state) RemoveEffectState(state);
        }
    }

    /// <summary>
    /// Tells the object's effect states whether the object is visible. When it becomes visible, they restart their visual effects.
    /// </summary>
    public void SetGfxVisiable(bool value)
    {
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState state) state.SetGfxVisiable(value);
        }
    }
}
