using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Reads templates (".prefab") and scenes (".scene"). An object is described by the lines "at", "turn" (degrees), "scale", "active", "tag"
/// and "layer", by "object NAME" for each child, and by a line with the class name of each component. The values of the component's fields
/// are below that line. Classes outside the engine need their full name. "from TEMPLATE" creates the object as a copy of another template.
/// <code>
/// object Crate
///   at 0 1 0
///   Game.BaseLine
///   object Lid
///     from Prefab/Environment/Lid.prefab
/// </code>
/// </summary>
internal sealed class TemplateReader
{
    private readonly AssetFile _file;
    private readonly FieldReader _fields;
    private readonly SceneObject _root = SceneObject.NewTemplate("");
    private readonly List<(Component Component, ContentLine Line)> _components = [];

    private TemplateReader(AssetFile file)
    {
        _file = file;
        _fields = new FieldReader(file, _root);
    }

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => new TemplateReader(file).Read(lines);
    }

    private SceneObject Read(ContentLine lines)
    {
        Describe(_root, lines);
        // Set fields last, as they may refer to any object in the template.
        foreach ((Component component, ContentLine line) in _components) _fields.Fill(component, line);
        return _root;
    }

    private void Describe(SceneObject o, ContentLine lines)
    {
        foreach (ContentLine line in lines.Below)
        {
            switch (line.Key)
            {
                case "object": Describe(Child(o, line), line); break;
                case "from" when o != _root: break;
                case "at": o.Transform.LocalPosition = _fields.Value<Vector3>(line); break;
                case "turn": o.Transform.LocalEuler = _fields.Value<Vector3>(line); break;
                case "scale": o.Transform.LocalScale = line.Value.Contains(' ') ? _fields.Value<Vector3>(line) : new Vector3(_fields.Value<float>(line)); break;
                case "active": o.Active = _fields.Value<bool>(line); break;
                case "tag": o.Tag = line.Value; break;
                case "layer": o.Layer = _fields.Value<int>(line); break;
                default: _components.Add((Component(o, line), line)); break;
            }
        }
    }

    private SceneObject Child(SceneObject parent, ContentLine line)
    {
        if (line.Value.Length == 0) throw line.Error("an object needs a name");
        if (line.Find("from") is not { } from) return new SceneObject(line.Value, parent);
        SceneObject copy = ((SceneObject)_file.Load(from, from.Value, typeof(SceneObject))).Copy(parent);
        copy.Name = line.Value;
        return copy;
    }

    private static Component Component(SceneObject o, ContentLine line)
    {
        Type? type = ContentTypes.Find(line.Key, typeof(Component));
        if (type == null) throw line.Error($"unknown component \"{line.Key}\"{ContentTypes.Offer(line.Key, typeof(Component))}");
        return o.Get(type) ?? o.Add(type);
    }
}
