using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>
/// An index of scene objects by name or tag. Objects that share a name are in the order in which they were given that name.
/// </summary>
internal sealed class NameIndex
{
    private readonly Dictionary<string, List<SceneObject>> _objects = [];

    public IReadOnlyList<SceneObject> this[string name] => _objects.TryGetValue(name, out List<SceneObject>? found) ? found : [];

    public void Add(SceneObject o, string name)
    {
        if (name.Length == 0) return;
        if (!_objects.TryGetValue(name, out List<SceneObject>? same)) _objects.Add(name, same = new(1));
        same.Add(o);
    }

    public void Remove(SceneObject o, string name)
    {
        if (_objects.TryGetValue(name, out List<SceneObject>? same) && same.Remove(o) && same.Count == 0) _objects.Remove(name);
    }

    public void Move(SceneObject o, string from, string to)
    {
        // Add before removing: if the new name is null, Add throws, and the index stays unchanged.
        Add(o, to);
        Remove(o, from);
    }

    public SceneObject? First(string name, bool includeInactive)
    {
        if (!_objects.TryGetValue(name, out List<SceneObject>? same)) return null;
        foreach (SceneObject o in same)
        {
            if (includeInactive || o.ActiveInTree) return o;
        }
        return null;
    }
}
