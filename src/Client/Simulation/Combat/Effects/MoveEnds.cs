using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Provides the callback to run at the end of a role's movement. It is created once for each role, and then reused.</summary>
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
