using System;

namespace Game;

public static class IntExtensions
{
    /// <summary>Calls the action with 0, 1 and so on, this many times.</summary>
    public static void Times(this int self, Action<int> act)
    {
        for (int i = 0; i < self; i++) act(i);
    }
}
