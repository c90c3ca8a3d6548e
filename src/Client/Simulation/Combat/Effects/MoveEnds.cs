using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Provides the callbacks that run at the end of a role's movement. Each role's callback is created once and then reused.
/// </summary>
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
