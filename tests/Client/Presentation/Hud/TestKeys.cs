/*
 * Replaces the static key bindings of BattleKeys for the duration of a test. The current use of
 * each key is recorded first, then the constructor sets the uses from the table, and Dispose
 * writes the recorded ones back.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Gives keys and mouse buttons the functions below, until this object is disposed. So tests don't depend on the default keys.</summary>
internal sealed class TestKeys : IDisposable
{
    private static readonly Dictionary<Key, KeyUse> s_uses = new()
    {
        [Key.W] = KeyUse.Up,
        [Key.S] = KeyUse.Down,
        [Key.A] = KeyUse.Left,
        [Key.D] = KeyUse.Right,
        [Key.Up] = KeyUse.Up,
        [Key.Right] = KeyUse.Right,
        [Key.MouseLeft] = KeyUse.Strike1,
        [Key.MouseRight] = KeyUse.Skill2,
        [Key.Space] = KeyUse.Skill3,
        [Key.J] = KeyUse.Tap1,
        [Key.K] = KeyUse.Tap2,
        [Key.F] = KeyUse.Function,
    };

    /// <summary>
    /// Field initializers run before the constructor's body, so this still sees the old bindings.
    /// </summary>
    private readonly Dictionary<Key, KeyUse> _before = Enum.GetValues<Key>().ToDictionary(static key => key, BattleKeys.Get);

    public TestKeys()
    {
        // A key that isn't in the table gets the default KeyUse, which removes its former binding.
        foreach (Key key in _before.Keys) BattleKeys.Set(key, s_uses.GetValueOrDefault(key));
    }

    public void Dispose()
    {
        foreach ((Key key, KeyUse use) in _before) BattleKeys.Set(key, use);
    }
}
