using System;
using System.Collections;
using System.Collections.Generic;

namespace Zorva.Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the object with everything below it, a template into the scene. The copy has the same placement below
    /// its parent. References inside the tree lead to the copies, all others stay. Hooks run when everything is complete.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        if (parent != null && parent.Transform.IsBelow(Transform)) throw new ArgumentException("A copy can't lie inside its source.", nameof(parent));
        return (SceneObject)CopyAll([Transform], parent)[this];
    }

    /// <summary>Copies several trees as one, and gives the copy of everything in them.</summary>
    internal static Dictionary<EngineObject, EngineObject> CopyAll(List<Transform> sources, SceneObject? parent)
    {
        Dictionary<EngineObject, EngineObject> copies = new(ReferenceEqualityComparer.Instance);
        List<Component> created = [];
        foreach (Transform source in sources) source.Owner.CopyTree(parent, copies, created);
        foreach ((EngineObject from, EngineObject to) in copies)
        {
            if (from is Component component and not Engine.Transform) CopyFields(component, (Component)to, copies);
        }
        if (created.Count > 0 && created[0].Owner.InScene)
        {
            foreach (Component component in created) component.Create();
            foreach (Component component in created) component.RefreshRunning();
        }
        return copies;
    }

    private void CopyTree(SceneObject? parent, Dictionary<EngineObject, EngineObject> copies, List<Component> created)
    {
        SceneObject copy = new(_name, parent) { Layer = Layer, Tag = _tag, Active = _active };
        copy.Transform.CopyPlacement(Transform);
        copies.Add(this, copy);
        copies.Add(Transform, copy.Transform);
        foreach (Component component in _components)
        {
            if (component is Transform) continue;
            Component twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.Attach(copy);
            copy._components.Add(twin);
            copies.Add(component, twin);
            created.Add(twin);
        }
        foreach (Transform child in Transform.ChildList) child.Owner.CopyTree(copy, copies, created);
    }

    private static void CopyFields(Component from, Component to, Dictionary<EngineObject, EngineObject> copies)
    {
        foreach (StoredField field in FieldTable.Of(from.GetType()).Fields)
        {
            field.Set(to, CopyValue(field.Get(from), copies));
        }
    }

    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case EngineObject o: return copies.GetValueOrDefault(o, o);
            case Array array:
                value = array.Clone();
                break;
            case IList list when value.GetType().IsGenericType && value.GetType().GetGenericTypeDefinition() == typeof(List<>):
                value = Activator.CreateInstance(value.GetType(), list);
                break;
            default: return value;
        }
        IList items = (IList)value!;
        for (int i = 0; i < items.Count; i++) items[i] = CopyValue(items[i], copies);
        return value;
    }
}
