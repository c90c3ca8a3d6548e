using System.Collections.Generic;

namespace Game;

/// <summary>Short texts that roles say in some situations, for example in deep water. Scripts add them in the player's language.</summary>
public sealed class TalkMeta
{
    public static readonly TalkMeta instance = new();

    private readonly Dictionary<string, string> _texts = [];

    /// <summary>Returns the text for a key, or an empty string if there is none.</summary>
    public string this[string key] => _texts.GetValueOrDefault(key, "");

    /// <summary>Adds a text, unless there already is one for this key.</summary>
    public static void Insert(string key, string value) => instance._texts.TryAdd(key, value);
}
