using System;
using System.Collections.Generic;
using System.Globalization;

namespace Game;

/// <summary>
/// Selects roles for skills, auras, bullets and bots. Start with <see cref="Source"/>, apply filters, and read the result with
/// <see cref="GetSelected"/> or a similar method. There is only one selection at a time.
/// </summary>
/// <remarks>
/// Every filter reverses the order of the roles. Don't change that: the order determines which of several equally good targets is chosen,
/// and which role is hit first.
/// </remarks>
public static partial class Selector
{
    private static List<Role> s_listRoles => Battle.Current.selected;

    // Filters write their result to this list, and then swap it with s_listRoles.
    private static List<Role> s_listTemp => Battle.Current.selecting;

    private static readonly List<string> s_listTags = [];

    private static readonly string s_invisible = EffectStateManager.GetEffectStateName(EffectStateType.EffectInvisibleState);

    public static void Source(List<Role> roles, bool alive)
    {
        s_listRoles.Clear();
        foreach (Role role in roles)
        {
            if (!alive || role.model.Alive) s_listRoles.Add(role);
        }
    }

    /// <summary>Keeps roles of other teams, including neutral creatures.</summary>
    public static void Enemy(int teamID) => Keep(teamID, static (role, teamID) => role.model.TeamID != teamID);

    /// <summary>Keeps roles that aren't in grass, or have been in it for fewer than <paramref name="frameInGrass"/> logic frames.</summary>
    public static void NotInGrass(int frameInGrass) =>
        Keep(frameInGrass, static (role, frames) => role.model.GetGrassState() is not { } grass || grass.frameTick < frames);

    public static void NotInHole() => Keep(0, static (role, _) => role.model.terrainInfo.type != AreaTerrainType.Hole);

    /// <summary>Removes invisible roles, even those of the caster's own team.</summary>
    public static void Visiable() => Keep(0, static (role, _) => !role.HasEffectState(s_invisible));

    /// <summary>Selects the roles that have at least one of the tags. A role that has several of them is selected several times.</summary>
    public static void Include(List<string>? tags, Role? triggerRole) => Match(tags, true, triggerRole, static (role, tag, self) => role.HasTag(tag, self));

    public static void Exclude(List<string>? tags, Role? triggerRole) => Match(tags, false, triggerRole, static (role, tag, self) => role.HasTag(tag, self));

    public static void Include(Role? triggerRole, params object[] values) => Include(Tags(values), triggerRole);
    public static void Exclude(Role? triggerRole, params object[] values) => Exclude(Tags(values), triggerRole);

    public static void IncludeID(List<string>? ids) => Match(ids, true, 0, static (role, id, _) => HasID(role, id));
    public static void ExcludeID(List<string>? ids) => Match(ids, false, 0, static (role, id, _) => HasID(role, id));

    public static void IncludeState(List<string>? stateTypes) => Match(stateTypes, true, 0, static (role, state, _) => role.HasEffectState(state));
    public static void ExcludeState(List<string>? stateTypes) => Match(stateTypes, false, 0, static (role, state, _) => role.HasEffectState(state));

    public static void switchList()
    {
        Battle battle = Battle.Current;
        (battle.selected, battle.selecting) = (battle.selecting, battle.selected);
    }

    /// <summary>Returns the result without copying it. The next selection overwrites it.</summary>
    public static List<Role> GetSelectedRaw() => s_listRoles;

    public static List<Role> GetSelected() => [.. s_listRoles];

    public static void GetSelectedTo(List<Role> targets)
    {
        targets.Clear();
        targets.AddRange(s_listRoles);
    }

    private static void Keep<T>(T asked, Func<Role, T, bool> passes)
    {
        List<Role> from = s_listRoles, kept = s_listTemp;
        kept.Clear();
        for (int i = from.Count - 1; i >= 0; i--)
        {
            if (passes(from[i], asked)) kept.Add(from[i]);
        }
        switchList();
    }

    /// <summary>
    /// Keeps the selected roles that match an entry of the list or, if <paramref name="wanted"/> is false, those that match none. A role
    /// that matches several entries is selected several times. An empty list has no effect.
    /// </summary>
    private static void Match<T>(List<string>? listed, bool wanted, T asked, Func<Role, string, T, bool> has)
    {
        if (listed == null || listed.Count == 0) return;
        List<Role> from = s_listRoles, kept = s_listTemp;
        kept.Clear();
        for (int i = from.Count - 1; i >= 0; i--)
        {
            int matches = 0;
            foreach (string entry in listed)
            {
                if (has(from[i], entry, asked)) matches++;
            }
            int times = wanted ? matches : matches == 0 ? 1 : 0;
            for (; times > 0; times--) kept.Add(from[i]);
        }
        switchList();
    }

    private static List<string> Tags(object[] values)
    {
        s_listTags.Clear();
        foreach (object value in values) s_listTags.Add((string)value);
        return s_listTags;
    }

    private static bool HasID(Role role, string id) =>
        int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) && number == role.id;
}
