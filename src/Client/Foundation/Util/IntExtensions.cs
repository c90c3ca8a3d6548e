using System;

namespace Game;

public static class IntExtensions
{
    /// <summary>Calls the action once for each number from 0 to <paramref name="self"/> - 1.</summary>
    public static void Times(this int self, Action<int> act)
    {
        for (int i = 0; i < self; i++) act(i);
    }
}
