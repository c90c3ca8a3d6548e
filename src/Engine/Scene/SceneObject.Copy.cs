using System;
using System.Collections;
using System.Collections.Generic;

namespace Zorva.Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the object with all its descendants. Without a parent, the copy is placed in the scene, even if the original is a template.
    /// The copy has the same local transform. References within the copied tree are redirected to the copies. Hooks are called once
    /// everything is copied.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (parent != null && parent.Transform.IsBelow(Transform)) throw new ArgumentException("A copy can't lie inside its source.", nameof(parent));
        return (SceneObject)CopyAll([Transform], parent)[this];
    }

    /// <summary>Copies several trees at once. Returns a dictionary from the original objects and components to their copies.</summary>
    internal static Dictionary<object, object> CopyAll(List<Transform> sources, SceneObject? parent)
    {
        Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);
        List<(Component From, Component To)> components = [];
        foreach (Transform source in sources) source.Owner.CopyTree(parent, copies, components);
        foreach ((Component from, Component to) in components) CopyFields(from, to, copies, !from.Owner.InScene);
        if (components.Count > 0 && components[0].To.Owner.InScene)
        {
            foreach ((_, Component component) in components) component.Create();
            foreach ((_, Component component) in components) component.RefreshRunning();
        }
        return copies;
    }

    private void CopyTree(SceneObject? parent, Dictionary<object, object> copies, List<(Component, Component)> components)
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
            components.Add((component, twin));
        }
        foreach (Transform child in Transform.ChildList) child.Owner.CopyTree(copy, copies, components);
    }

    private static void CopyFields(object from, object to, Dictionary<object, object> copies, bool ofTemplate)
    {
        foreach (StoredField field in FieldTable.Of(from.GetType()).Fields)
        {
            field.Set(to, CopyValue(field.Get(from), copies, ofTemplate));
        }
    }

    private static object? CopyValue(object? value, Dictionary<object, object> copies, bool ofTemplate) => value switch
    {
        null or string or ValueType => value,
        _ when copies.TryGetValue(value, out object? copy) => copy,
        EngineObject => value,
        Array array => CopyItems((IList)array.Clone(), copies, ofTemplate),
        IList when value.GetType().IsGenericType && value.GetType().GetGenericTypeDefinition() == typeof(List<>) =>
            CopyItems((IList)Activator.CreateInstance(value.GetType(), value)!, copies, ofTemplate),
        // Records in a template are copied. Records in a live component are shared, because they may refer to objects that must not be
        // duplicated.
        _ when ofTemplate && value.GetType().GetConstructor(Type.EmptyTypes) != null => CopyRecord(value, copies),
        _ => value,
    };

    private static IList CopyItems(IList items, Dictionary<object, object> copies, bool ofTemplate)
    {
        for (int i = 0; i < items.Count; i++) items[i] = CopyValue(items[i], copies, ofTemplate);
        return items;
    }

    private static object CopyRecord(object record, Dictionary<object, object> copies)
    {
        object copy = Activator.CreateInstance(record.GetType())!;
        copies.Add(record, copy);
        CopyFields(record, copy, copies, ofTemplate: true);
        return copy;
    }
}
