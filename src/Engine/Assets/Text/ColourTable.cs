using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>The game's named colours, which templates and materials refer to.</summary>
public sealed class ColourTable : Asset
{
    public const string FileName = "Art/Game.colours";

    private readonly Dictionary<string, Color> _colours = [];

    public IEnumerable<string> Names => _colours.Keys;

    public bool TryFind(string name, out Color colour) => _colours.TryGetValue(name, out colour);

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
