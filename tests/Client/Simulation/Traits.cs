/*
 * Turns a role's current condition into lines of text, so that tests can compare it before and
 * after an effect. Reflection collects the counters and values once, and Of reads them from the
 * model, followed by what the view shows if there is one. The lines are produced lazily, so a
 * caller has to store them before it changes the role.
 */
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Game;

namespace Zorva.Tests;

/// <summary>Describes everything about a role that skills can change temporarily.</summary>
internal static class Traits
{
    /// <summary>
    /// A new counter named Enable...Count on WorldObjectModel is picked up here without further
    /// changes.
    /// </summary>
    private static readonly PropertyInfo[] s_gates =
        [.. typeof(WorldObjectModel).GetProperties().Where(property => property.Name.StartsWith("Enable") && property.Name.EndsWith("Count")
            // Jumps increase this counter, and it only decreases while the role stands still.
            && property.Name != nameof(WorldObjectModel.EnableForceCollisionCount))];

    /// <summary>
    /// These names are looked up as text, so a renamed property isn't caught by the compiler and
    /// fails when Of reads it.
    /// </summary>
    private static readonly PropertyInfo[] s_values =
    [
        .. new[]
        {
            "TowardType", "AngleSensitivity", "SquashDuration", "EnableDestroyCollider", "MaxHP", "MaxEnergy", "MaxCharge", "CatchRadius",
        }.Concat(RoleAttribute.Names).Select(name => typeof(RoleModel).GetProperty(name)!),
    ];

    private static readonly StateType[] s_states =
        [StateType.Dead, StateType.Revive, StateType.Scale, StateType.Fly, StateType.Shift, StateType.Curve, StateType.Hole, StateType.Drowning];

    public static IEnumerable<string> Of(Role role)
    {
        RoleModel model = role.model;
        // Cuts the prefix and suffix off the name, so EnableMoveCount is reported as Move.
        foreach (PropertyInfo gate in s_gates) yield return $"{gate.Name["Enable".Length..^"Count".Length]} {gate.GetValue(model)}";
        foreach (string tag in role.Tags) yield return tag;
        foreach (string tag in model.mapImmuneStateTags.Keys) yield return "no " + tag;
        foreach (PropertyInfo value in s_values) yield return $"{value.Name} {value.GetValue(model)}";
        yield return $"Speed {model.Speed}, size {model.Scale}";
        yield return $"swimFrames {model.swimFrames}";
        foreach (StateType state in s_states.Where(model.HasState)) yield return state.ToString();
        // A role without a complete view ends the list here, with the simulation's part already
        // reported.
        if (role.view is not { GoHolder: { } holder, GoView: { } body, animator.animator: { } animator } view) yield break;
        yield return $"seen {holder.ActiveInTree} {body.ActiveInTree} {view.listRends.All(part => part.Owner.Active)}, transparent {view.alpha}, invisible {view.Invisible}";
        yield return $"drawn at {body.Transform.LocalPosition}, size {holder.Transform.LocalScale}, animation {animator.State()?.Name}, speed {animator.Speed}";
    }
}
