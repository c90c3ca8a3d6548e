using System.Collections.Generic;

namespace Game;

public enum GameModeType { Unknown, Jedi, Star }

/// <summary>Where a role respawns: at its spawn point, where it died, or at a random place.</summary>
public enum RoleReviveType { Born, DiePos, Random }

/// <summary>A match type: its map, game mode, number of lives and durations. All durations are in logic frames.</summary>
public sealed class MatchMeta : BaseData, IConfigRecord
{
    public string env_name = "";
    public int env_cfg_index;
    public int mode_type;
    public int mode_id;
    public int player_min;
    public int player_max;
    public List<int> team_sizes = [];
    public List<int> team_player_ids = [];
    /// <summary>Number of lives of each role, or 0 for unlimited lives.</summary>
    public int life_max;
    /// <summary>Logic frames after which a role that can't swim drowns, or -1 for never.</summary>
    public int drown_frame;
    public bool direct_in_water;
    public int climb_frame;
    public int revive_frame;
    public int revive_animation_frame;
    public int revive_protect_frame;
    public RoleReviveType revive_type;
    public int escape_frame;
    /// <summary>Speed at which a role moves underground from one hole to another, in hundredths of a unit per logic frame.</summary>
    public int hole_speed;
    public int total_frame;
    public int extra_frame;
    public int ceremony_frame;
    public int countdown_delay_frame;
    public int countdown_frame;
    public int ceremony_timing_main;
    public int ceremony_timing_enemy;
    /// <summary>
    /// The number of logic frames for the opening ceremony and the countdown of an online battle. Roles can't move during this time.
    /// </summary>
    public int pre_frame;

    public void Read(ConfigRow row)
    {
        id = row.Int("id");
        name = row.Text("name", "");
        env_name = row.Text("env_name", "");
        env_cfg_index = row.Int("env_cfg_index");
        mode_type = row.Int("mode_type");
        mode_id = row.Int("mode_id");
        player_min = row.Int("player_min");
        player_max = row.Int("player_max");
        if (row.HasList("team_sizes")) team_sizes = row.Ints("team_sizes");
        if (row.HasList("team_player_ids")) team_player_ids = row.Ints("team_player_ids");
        life_max = row.Int("life_max");
        drown_frame = row.Int("drown_frame");
        direct_in_water = row.Int("direct_in_water") != 0;
        climb_frame = row.Int("climb_frame");
        revive_frame = row.Int("revive_frame");
        revive_animation_frame = row.Int("revive_animation_frame");
        revive_protect_frame = row.Int("revive_protect_frame");
        revive_type = row.Kind<RoleReviveType>("revive_type");
        escape_frame = row.Int("escape_frame");
        hole_speed = row.Int("hole_speed");
        total_frame = row.Int("total_frame");
        extra_frame = row.Int("extra_frame");
        ceremony_frame = row.Int("ceremony_frame");
        countdown_delay_frame = row.Int("countdown_delay_frame");
        countdown_frame = row.Int("countdown_frame");
        ceremony_timing_main = row.Int("ceremony_timing_main");
        ceremony_timing_enemy = row.Int("ceremony_timing_enemy");
        pre_frame = countdown_delay_frame + countdown_frame + ceremony_frame;
    }
}

/// <summary>Match types by ID. This is a separate class, because scripts refer to it by name.</summary>
public sealed class MatchMetaManager : BaseDataManager<MatchMeta>;
