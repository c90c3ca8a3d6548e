using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Pictures by name, for sprites.</summary>
public sealed class Atlas : Asset
{
    private readonly Dictionary<string, AtlasEntry> _entries = [];

    public IReadOnlyCollection<string> Names => _entries.Keys;

    public void Add(AtlasEntry entry) => _entries[entry.Name] = entry;

    public AtlasEntry? Find(string name) => _entries.GetValueOrDefault(name);
}

/// <summary>A picture in a texture.</summary>
/// <param name="Area">Pixels of the texture from its upper left corner.</param>
/// <param name="Border">So many pixels at each edge keep their size when a sprite is larger than the picture.</param>
public sealed record AtlasEntry(string Name, Texture Texture, Rect Area, float Border = 0)
{
    public float Width => Area.Width;
    public float Height => Area.Height;
}
