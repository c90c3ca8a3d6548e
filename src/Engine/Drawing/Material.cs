using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A shader with values for its properties. Values that the shader doesn't use are stored, but have no effect.</summary>
public sealed class Material(Shader? shader) : Asset
{
    private static readonly int s_mainTexture = Shader.PropertyId("_MainTex");
    private static readonly int s_colour = Shader.PropertyId("_Color");

    // Lists instead of dictionaries: as there are only a few values, lists are faster to search and cheaper to copy.
    private readonly List<(int Id, Vector4 Value)> _values = [];
    private readonly List<(int Id, Texture? Value)> _textures = [];
    private int? _queue;

    /// <summary>The shader, or null for the default one.</summary>
    public Shader? Shader { get; set; } = shader;

    /// <summary>Materials with a higher queue are drawn later. By default, the shader's queue is used.</summary>
    public int RenderQueue { get => _queue ?? Shader?.Queue ?? Shader.OpaqueQueue; set => _queue = value; }

    public Texture? MainTexture { get => GetTexture(s_mainTexture); set => SetTexture(s_mainTexture, value); }
    public Color Color { get => GetColor(s_colour); set => SetColor(s_colour, value); }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, _queue = _queue };
        copy._values.AddRange(_values);
        copy._textures.AddRange(_textures);
        return copy;
    }

    public bool Has(string name) => Has(Shader.PropertyId(name));
    public bool Has(int id) => Property(id) != null;

    public float GetFloat(string name) => GetFloat(Shader.PropertyId(name));
    public float GetFloat(int id) => GetVector(id).X;
    public void SetFloat(string name, float value) => SetFloat(Shader.PropertyId(name), value);
    public void SetFloat(int id, float value) => SetVector(id, new Vector4(value));

    public int GetInt(string name) => GetInt(Shader.PropertyId(name));
    public int GetInt(int id) => (int)GetVector(id).X;
    public void SetInt(string name, int value) => SetInt(Shader.PropertyId(name), value);
    public void SetInt(int id, int value) => SetVector(id, new Vector4(value));

    public Color GetColor(string name) => GetColor(Shader.PropertyId(name));
    public Color GetColor(int id) => (Color)GetVector(id);
    public void SetColor(string name, Color value) => SetColor(Shader.PropertyId(name), value);
    public void SetColor(int id, Color value) => SetVector(id, (Vector4)value);

    public Vector4 GetVector(string name) => GetVector(Shader.PropertyId(name));

    public Vector4 GetVector(int id)
    {
        foreach ((int key, Vector4 value) in _values)
        {
            if (key == id) return value;
        }
        return Property(id)?.Default ?? default;
    }

    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyId(name), value);
    public void SetVector(int id, Vector4 value) => Set(_values, id, value);

    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));

    public Texture? GetTexture(int id)
    {
        foreach ((int key, Texture? value) in _textures)
        {
            if (key == id) return value;
        }
        return null;
    }

    public void SetTexture(string name, Texture? value) => SetTexture(Shader.PropertyId(name), value);
    public void SetTexture(int id, Texture? value) => Set(_textures, id, value);

    private ShaderProperty? Property(int id)
    {
        if (Shader == null) return null;
        for (int i = 0; i < Shader.Properties.Count; i++)
        {
            if (Shader.Properties[i].Id == id) return Shader.Properties[i];
        }
        return null;
    }

    private static void Set<T>(List<(int Id, T Value)> list, int id, T value)
    {
        int at = 0;
        while (at < list.Count && list[at].Id != id) at++;
        if (at == list.Count) list.Add((id, value));
        else list[at] = (id, value);
    }
}
