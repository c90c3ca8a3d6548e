using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>What the player sees at the end of a logic frame. Used to compare two clients.</summary>
internal sealed class ViewSnapshot
{
    /// <summary>Animations and effects may start and end this many logic frames earlier or later.</summary>
    private const int Tolerance = 3;

    private readonly Dictionary<string, object?> _parts = [];

    public ViewSnapshot()
    {
        foreach (Role role in GameLogic.s_roles.All()) Add(role, $" of {role.name} ({role.id})");
        foreach (WorldObject thing in GameLogic.s_stars.All().Concat<WorldObject>(GameLogic.s_foods.All()).Concat(GameLogic.s_bullets.All()))
            _parts[$"{thing.Type} {thing.id}"] = thing.view!.IsActive ? thing.view.GoHolder!.Transform.Position : null;
        foreach (GrassConfig_Fix patch in GameMain.s_gameConfig.listGrasses)
        {
            foreach (GrassOneConfig tuft in patch.gc.listGrasses) _parts[$"grass {patch.gc.id}, {tuft.row}, {tuft.col}"] = tuft.goConfig?.First<Renderer>(true)?.SharedMaterial?.Name;
        }
    }

    private void Add(Role role, string name)
    {
        if (role.view is not { GoHolder: { } holder, GoView: { } body, gfx: { } gfx } view) return;
        _parts["place" + name] = holder.Transform.Position;
        _parts["size" + name] = holder.Transform.LocalScale;
        _parts["visibility" + name] = body.ActiveInTree;
        _parts["material" + name] = string.Join(' ', view.listRends.Select(static part => part.SharedMaterial?.Name));
        _parts["animation" + name] = view.animator?.animator?.State()?.Name;
        _parts["blinking" + name] = view.shineState is { work: true, color: { R: 1, G: 1, B: 1 } };
        _parts["star" + name] = view.m_ChildStar is { Active: true } ? view.GoTopStar!.Transform.LocalScale : null;
        foreach ((string effect, RoleGfxState state) in gfx.mapGfxStates.Concat(gfx.mapTopStarGfxStates))
            _parts[effect + name] = body.ActiveInTree && (state.pts?.IsPlaying ?? state.trans.Owner.ActiveInTree);
        if (view.ui is not { goUI: not null } ui) return;
        _parts["display" + name] = (ui.hideY, ui.aimHpVal, ui.barType, ui.ui_comp_star?.Owner.Active);
    }

    /// <summary>Describes what this client shows differently from another one.</summary>
    /// <param name="frame">The index in <paramref name="others"/> that belongs to the same logic frame.</param>
    public IEnumerable<string> DifferencesFrom(IReadOnlyList<ViewSnapshot> others, int frame)
    {
        int from = Math.Max(frame - Tolerance, 1), to = Math.Min(frame + Tolerance, others.Count - 1);
        foreach ((string part, object? seen) in _parts)
        {
            bool isSame = false;
            for (int i = from; i <= to && !isSame; i++)
            {
                if (others[i]._parts.TryGetValue(part, out object? other)) isSame = AreEqual(seen, others[i - 1]._parts.GetValueOrDefault(part), other);
            }
            if (!isSame) yield return $"{part}: {seen ?? "nothing"} instead of {others[frame]._parts.GetValueOrDefault(part) ?? "nothing"}";
        }
    }

    /// <summary>Returns whether the value is the same as the other client's. A position may also lie between two successive ones.</summary>
    private static bool AreEqual(object? seen, object? before, object? after) => seen is Vector3 place && after is Vector3 to
        ? ViewCheck.Distance(place, before as Vector3? ?? to, to) < 0.75f
        : Equals(seen, after);
}
