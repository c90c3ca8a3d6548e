using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>A texture atlas: a collection of named images that sprites can display.</summary>
public sealed class Atlas : Asset
{
    private readonly Dictionary<string, AtlasEntry> _entries = [];

    public IReadOnlyCollection<string> Names => _entries.Keys;

    public void Add(AtlasEntry entry) => _entries[entry.Name] = entry;

    public AtlasEntry? Find(string name) => _entries.GetValueOrDefault(name);
}

/// <summary>An image in an atlas.</summary>
/// <param name="Area">The image's area in texture pixels, from the upper left corner.</param>
/// <param name="Border">The width in pixels of the edges that aren't stretched when a sprite is larger than the image.</param>
public sealed record AtlasEntry(string Name, Texture Texture, Rect Area, float Border = 0)
{
    public float Width => Area.Width;
    public float Height => Area.Height;
}
