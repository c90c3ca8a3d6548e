using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public abstract class GameModeMeta : BaseData, IConfigRecord
{
    /// <summary>Passive skills that all players and bots get in this mode. Creatures don't.</summary>
    public List<int> passives = [];

    public virtual void Read(ConfigRow row)
    {
        id = row.Int("id");
        name = row.Text("name", "");
        passives = row.Ints("passives");
    }
}

/// <summary>
/// Settings of "Last one standing" battles, which are won by the last role with lives left. Poison closes in from the edges of the map.
/// </summary>
public sealed class JediModeMeta : GameModeMeta
{
    /// <summary>How fast the poison advances, in hundredths of a unit per second.</summary>
    public int poison_speed;
    public int poison_begin_frame;
    /// <summary>Change in a role's HP every poison_damage_frame logic frames while it is in the poison. Negative for damage.</summary>
    public int poison_damage;
    public int poison_damage_frame;

    // Names of the scene objects that display the poison.
    public string poison_root_name = "";
    public string poison_platfond_name = "";
    public string poison_wall_name = "";

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        poison_speed = row.Int("poison_speed");
        poison_begin_frame = row.Int("poison_begin_frame");
        poison_damage = row.Int("poison_damage");
        poison_damage_frame = row.Int("poison_damage_frame");
        poison_root_name = row.Text("poison_root_name", "");
        poison_platfond_name = row.Text("poison_platfond_name", "");
        poison_wall_name = row.Text("poison_wall_name", "");
    }
}

/// <summary>Settings of star battles, which are won by the first team that delivers enough stars to its base.</summary>
public sealed class StarModeMeta : GameModeMeta
{
    public Color main_victory_color_main;
    public Color main_victory_color_emission;
    public Color enemy_victory_color_main;
    public Color enemy_victory_color_emission;
    public int frame_doublestar;
    /// <summary>Minimum distance between a role and the stars that it drops.</summary>
    public Fix drop_dis_min;
    public Fix drop_dis_max;
    /// <summary>Amount of star power that makes one full star, which a role can deliver to its base.</summary>
    public int star_trans_value;
    public int star_win_count;

    // Star power that a killed role drops: normally die_sp_drop_normal. If its team leads by at least die_sp_drop_max_req stars, it drops
    // die_sp_drop_max.
    public int die_sp_drop_normal;
    public int die_sp_drop_max;
    public int die_sp_drop_max_req;

    public string star_top_model = "";
    public int star_top_show_value;
    public int star_top_rotate_value;
    public List<int> star_skills = [];
    public List<int> star_monster_skin_ids = [];

    /// <summary>How much star power a role loses when it is hit, depending on how much it carries.</summary>
    public List<StarPowerDropMeta> listSPDM = [];
    /// <summary>Which stars appear on the ground when a role loses star power, depending on the lost amount.</summary>
    public List<StarDropMeta> listSDM = [];

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        main_victory_color_main = row.Colour("main_victory_color_main", GameColours.MyTeam);
        main_victory_color_emission = row.Colour("main_victory_color_emission", GameColours.MyTeam);
        enemy_victory_color_main = row.Colour("enemy_victory_color_main", GameColours.OtherTeam);
        enemy_victory_color_emission = row.Colour("enemy_victory_color_emission", GameColours.OtherTeam);
        frame_doublestar = row.Int("frame_doublestar");
        drop_dis_min = row.Hundredths("drop_dis_min", 2);
        drop_dis_max = row.Hundredths("drop_dis_max", 4);
        star_trans_value = row.Int("star_trans_value", 100);
        star_win_count = row.Int("star_win_count", 10);
        die_sp_drop_normal = row.Int("die_sp_drop_normal", 25);
        die_sp_drop_max = row.Int("die_sp_drop_max", 50);
        die_sp_drop_max_req = row.Int("die_sp_drop_max_req", 5);
        star_top_model = row.Text("star_top_model", "");
        star_top_show_value = row.Int("star_top_show_value", 50);
        star_top_rotate_value = row.Int("star_top_rotate_value", 90);
        star_skills = row.Ints("star_skills");
        star_monster_skin_ids = row.Ints("star_monster_skin_ids");

        foreach (ConfigRow drops in row.RowsOf("zorva_cfg.star_drop_cfg"))
        {
            if (drops.Int("id") != id) continue;
            drops.Fill(new Drops(this));
            ComplainOfDrops(drops, "spLevels: is required: the star power that a role loses when it is hit", "sLevels: is required: the stars that the lost star power turns into");
            return;
        }
        string remedy = $"star_drops: a row with the id {id} is required: the star power that roles lose when they are hit";
        ComplainOfDrops(row, remedy, remedy);
    }

    private void ComplainOfDrops(ConfigRow row, string remedyOfPower, string remedyOfStars)
    {
        if (listSPDM.Count == 0) row.Complain("ConfigManager.loadStarMetas: Star power drop metas is empty !", GameUtil.CHANNEL_SKILL, remedyOfPower);
        if (listSDM.Count == 0) row.Complain("ConfigManager.loadStarMetas: Star drop metas is empty !", GameUtil.CHANNEL_SKILL, remedyOfStars);
    }

    /// <summary>Reads the star drops of a mode. They are in a separate config table, in the row with the mode's ID.</summary>
    private sealed class Drops(StarModeMeta mode) : IConfigRecord
    {
        public void Read(ConfigRow row)
        {
            if (row.HasList("spLevels")) mode.listSPDM = row.AllRecordsBy<StarPowerDropMeta>("spLevels", static drop => drop.spMin);
            if (row.HasList("sLevels")) mode.listSDM = row.AllRecordsBy<StarDropMeta>("sLevels", static drop => drop.spMin);
        }
    }
}
