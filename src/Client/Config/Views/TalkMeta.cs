using System.Collections.Generic;

namespace Game;

/// <summary>The tips that roles say. Scripts fill them in the player's language.</summary>
public sealed class TalkMeta
{
    public static readonly TalkMeta instance = new();

    private readonly Dictionary<string, string> _texts = [];

    /// <summary>Empty for a key that no script has filled.</summary>
    public string this[string key] => _texts.GetValueOrDefault(key, "");

    /// <summary>Keeps the first text of a key.</summary>
    public static void Insert(string key, string value) => instance._texts.TryAdd(key, value);
}
