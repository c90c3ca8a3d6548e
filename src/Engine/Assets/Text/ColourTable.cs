/*
 * Parses lines of a name and a colour into a dictionary, which TryFind then searches by exact
 * name, with or without an alpha suffix. Decode reads the whole file and throws its errors before
 * it returns, so the function it hands back only returns the finished table, the same one on each
 * call.
 */
using System;
using System.Collections.Generic;
using System.Globalization;

namespace Zorva.Engine;

/// <summary>The game's named colours, which templates and materials refer to.</summary>
public sealed class ColourTable : Asset
{
    public const string FileName = "Art/Game.colours";

    private readonly Dictionary<string, Color> _colours = [];

    public IEnumerable<string> Names => _colours.Keys;

    /// <param name="name">The colour's name. An alpha value can follow, from 00 to FF: "grass/80".</param>
    public bool TryFind(string name, out Color colour)
    {
        int slash = name.IndexOf('/');
        if (slash < 0) return _colours.TryGetValue(name, out colour);
        colour = default;
        if (!byte.TryParse(name.AsSpan(slash + 1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out byte alpha)) return false;
        if (!_colours.TryGetValue(name[..slash], out Color opaque)) return false;
        // The suffix replaces the stored alpha instead of scaling it: "grass/80" gives 0x80 / 255
        // = 128 / 255, about 0.5.
        colour = opaque with { A = alpha / 255f };
        return true;
    }

    internal static Func<EngineObject> Decode(AssetFile file)
    {
        ColourTable table = new();
        foreach (ContentLine line in file.Parse().Below)
        {
            if (!Color.TryParse(line.Value, out Color colour)) throw line.Error($"invalid colour \"{line.Value}\": write RRGGBB or RRGGBBAA");
            if (!table._colours.TryAdd(line.Key, colour)) throw line.Error($"there are two colours named \"{line.Key}\": rename one of them");
        }
        return () => table;
    }
}
