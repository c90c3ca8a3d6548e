using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;

namespace Zorva.Engine;

/// <summary>One file of a bundle while an asset is made of it: decoded on any thread, made on the main thread.</summary>
internal sealed class AssetFile(string path, byte[] bytes, Bundle bundle)
{
    private readonly List<string> _references = [];
    private Func<EngineObject>? _make;

    public string Path => path;

    public byte[] Bytes => bytes;

    /// <summary>The paths of the files that this one names.</summary>
    public IReadOnlyList<string> References => _references;

    public void Decode() => _make = AssetKinds.Decode(this);

    public EngineObject Make() => _make!();

    public ContentLine Parse() => ContentLine.Parse(path, Encoding.UTF8.GetString(bytes));

    /// <summary>The asset that a line names, from this bundle or another open one.</summary>
    public EngineObject Load(ContentLine line, string name, Type kind) =>
        Find(name, kind) ?? throw line.Error($"there is no {kind.Name} named \"{name}\"");

    /// <summary>A colour by its name in the game's table, or as RRGGBB or RRGGBBAA.</summary>
    public Color Colour(ContentLine line, string name) =>
        Color.TryParse(name, out Color colour) || Colours?.TryFind(name, out colour) == true
            ? colour
            : throw line.Error($"there is no colour named \"{name}\"");

    /// <summary>The colour of faces that look up: some surfaces have their own.</summary>
    public Color TopColour(ContentLine line, string name) =>
        Colours?.TryFind(name + ".top", out Color colour) == true ? colour : Colour(line, name);

    private ColourTable? Colours => (ColourTable?)Find(ColourTable.FileName, typeof(ColourTable));

    private EngineObject? Find(string name, Type kind)
    {
        foreach ((Bundle found, string at) in Resources.Find(name, Resources.Everywhere.Prepend(bundle)))
        {
            if (found.Load(at) is not { } asset || !kind.IsInstanceOfType(asset)) continue;
            if (!_references.Contains(at)) _references.Add(at);
            return asset;
        }
        return null;
    }
}
