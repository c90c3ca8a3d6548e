using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Creates an asset from a file in a bundle.</summary>
internal sealed class AssetFile(string path, Func<byte[]> read, Bundle bundle)
{
    private readonly List<string> _references = [];
    private Func<EngineObject>? _make;

    public string Path => path;

    public byte[] Bytes => field ??= read();

    /// <summary>The paths of the files that this one refers to.</summary>
    public IReadOnlyList<string> References => _references;

    /// <summary>Decodes the file. Can run on any thread.</summary>
    public void Decode() => _make = AssetKinds.Decode(this);

    /// <summary>Creates the asset. Must be called on the main thread. Throws if the file is invalid.</summary>
    public EngineObject Make()
    {
        if (_make == null) Decode();
        return _make!();
    }

    public string Text => TextAsset.Read(Bytes);

    public ContentLine Parse() => ContentLine.Parse(path, Text);

    /// <summary>Loads an asset that a line in this file refers to, from any open bundle.</summary>
    public EngineObject Load(ContentLine line, string name, Type kind) =>
        Find(name, kind) ?? throw line.Error($"{kind.Name} \"{name}\" not found{Resources.Offer(name)}");

    /// <summary>Parses a colour: RRGGBB, RRGGBBAA, or a name from the game's colour table, with or without an alpha value.</summary>
    public Color Colour(ContentLine line, string name) =>
        Color.TryParse(name, out Color colour) || Colours?.TryFind(name, out colour) == true
            ? colour
            : throw line.Error($"unknown colour \"{name}\"{(Colours is { } known ? NearestName.Offer(name, known.Names) : Resources.Offer(ColourTable.FileName))}");

    /// <summary>Returns the colour for faces that point up: for "wood", this is "wood.top" if the colour table contains it.</summary>
    public Color TopColour(ContentLine line, string name) =>
        Colours?.TryFind(name.Insert(name.IndexOf('/') is >= 0 and int slash ? slash : name.Length, ".top"), out Color colour) == true ? colour : Colour(line, name);

    private ColourTable? Colours => (ColourTable?)Find(ColourTable.FileName, typeof(ColourTable));

    private EngineObject? Find(string name, Type kind)
    {
        foreach ((Bundle found, string at) in Resources.Find(name, Resources.Everywhere.Prepend(bundle).Distinct()))
        {
            if (found.Load(at) is not { } asset || !kind.IsInstanceOfType(asset)) continue;
            if (!_references.Contains(at)) _references.Add(at);
            return asset;
        }
        return null;
    }
}
