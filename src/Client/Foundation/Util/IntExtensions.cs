using System;

namespace Game;

public static class IntExtensions
{
    /// <summary>Calls the action this many times, with 0, 1, 2 and so on.</summary>
    public static void Times(this int self, Action<int> act)
    {
        for (int i = 0; i < self; i++) act(i);
    }
}
