using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Provides callbacks for the end of a movement. Each role has one callback, which is reused for all its movements.</summary>
internal sealed class MoveEnds(Action<Role> end)
{
    private readonly List<(Role Role, AfterAction End)> _ends = [];

    public AfterAction For(Role role)
    {
        foreach ((Role known, AfterAction action) in _ends)
        {
            if (known == role) return action;
        }
        AfterAction made = () => end(role);
        _ends.Add((role, made));
        return made;
    }
}
