using System.Collections.Generic;

namespace Game;

public enum DynamicItemType { Food, Tool, Star, Role, Count }

/// <summary>An object that spawns during a battle: food, a star, a tool or a neutral creature.</summary>
public sealed class DynamicMeta : WorldObjectMeta
{
    public DynamicItemType type;

    // The following three fields are only used for tools, a type of item that gives skills to a role.
    public int skill;
    public int skill_replace;
    public int collect_frame;

    public int star_power;
    /// <summary>Only used for neutral creatures.</summary>
    public int skin_id;

    // Skills that a tool can give to a role, for different ranks in the battle: random_info1 for ranks 1 to 3, random_info2 for 4 to 7, and
    // random_info3 for 8 to 10. The client doesn't use these lists, but scripts can.
    public DynamicRandomList random_info1 = new();
    public DynamicRandomList random_info2 = new();
    public DynamicRandomList random_info3 = new();

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        type = row.Kind("type", DynamicItemType.Tool);
        skill = row.Int("skill");
        random_info1 = ReadWeights(row, "random_info1");
        random_info2 = ReadWeights(row, "random_info2");
        random_info3 = ReadWeights(row, "random_info3");
        skill_replace = row.Int("skill_replace");
        collect_frame = row.Int("collect_frame");
        star_power = row.Int("star_power");
        skin_id = row.Int("skin_id");
    }

    public override int GetHash() => (int)type;

    private static DynamicRandomList ReadWeights(ConfigRow row, string key)
    {
        var list = new DynamicRandomList();
        foreach ((int id, int weight) in row.Weights(key))
        {
            list.total += weight;
            list.Add(new(id, list.total));
        }
        return list;
    }
}

/// <summary>
/// A list for weighted random choices. Draw a number from 1 to <see cref="total"/>, then take the first entry whose cumulative weight (pro)
/// is at least this number.
/// </summary>
public sealed class DynamicRandomList : List<DynamicRandomInfo>
{
    public int total;
}

/// <param name="id">Skill ID.</param>
/// <param name="pro">Cumulative weight: the sum of all weights up to and including this entry.</param>
public readonly record struct DynamicRandomInfo(int id, int pro);
