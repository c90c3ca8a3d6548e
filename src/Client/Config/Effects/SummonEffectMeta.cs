/*
 * Configures the summoning of creatures: which and how many, their timing, display, skills and
 * movement rule. Read fills the common effect fields first, then these from the same row.
 */
using System.Collections.Generic;

namespace Game;

/// <summary>What the bar above a summoned creature shows.</summary>
public enum UIType { Invisible, Hp, LifeTime, HpAndLifeTime }

public enum VisibleType { All, Player, Friend }

public enum AIRuleType { Still, Follow, Encircle, Random, ToDynamicOrRandom, PathNode }

public sealed class SummonEffectMeta : EffectMeta
{
    public int summon_id;
    public int count;
    public bool isFree;
    public bool isCollide;
    public int delay;
    public int lifetime;
    public UIType ui_type;
    public VisibleType visible_type;
    public string tag = "";
    /// <summary>
    /// Numbers read from the row as they are; Read doesn't look up any skill records.
    /// </summary>
    public List<int> skill = [];
    public List<int> passive_skill = [];
    public AIRuleType ai_rule;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        // A row without an ID gets -1, so 0 isn't mistaken for a missing ID. A missing count means
        // one creature.
        summon_id = row.Int("summon_id", -1);
        count = row.Int("count", 1);
        isFree = row.Bool("isFree", false);
        isCollide = row.Bool("isCollide", true);
        // Both times are stored in logic frames, like restoreTime in the base class.
        delay = row.Frames("delay");
        lifetime = row.Frames("lifetime");
        ui_type = row.Kind<UIType>("ui_type");
        visible_type = row.Kind<VisibleType>("visible_type");
        tag = row.Text("tag", "");
        skill = row.Ints("skill");
        passive_skill = row.Ints("passive_skill");
        ai_rule = row.Kind<AIRuleType>("ai_rule");
    }
}
