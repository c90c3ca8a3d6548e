/*
 * Finds settings of matches and modes that would make a battle end at once, never end or lack
 * stars, roles or food. CheckModes goes through the tables of matches and modes, and passes each
 * match to CheckTimes and WarnOfMatchLength, and star matches also to CheckStarMatch. CheckMap
 * compares a single match with its map, and needs the map asset for that. Expect reports a broken
 * rule when its condition is false, whereas Warn reports when its condition is true.
 */
using System.Linq;
using Zorva.Engine;

namespace Game;

// Checks match types and game modes.
public sealed partial class ConfigCheck
{
    private void CheckModes(GameConfig config)
    {
        foreach (MatchMeta match in config.matchMetas.All())
        {
            Expect(config.modeMetas.GetModeMeta(match.mode_type, match.mode_id) != null, match, $"mode_id: no mode of this mode_type has the id {match.mode_id}");
            CheckTimes(match);
            WarnOfMatchLength(match);
            if (match.mode_type == (int)GameModeType.Star) CheckStarMatch(match);
            // The rules below only apply to Jedi matches. Star matches have their own lower limit
            // for total_frame in CheckStarMatch.
            if (match.mode_type != (int)GameModeType.Jedi) continue;
            Expect(match.life_max > 0, match, "life_max: must be above 0, or no role is ever eliminated and the battle can't end");
            Expect(match.total_frame >= 0, match, "total_frame: must be 0 or more");
            Warn(match.total_frame == 0, match, "total_frame: is 0, so food doesn't respawn and no neutral creatures spawn");
        }

        foreach (GameModeMeta mode in config.modeMetas.jediModeMetas.All()) ExpectIds(config.skillPassiveMetas, mode.passives, mode, "passives");
        foreach (StarModeMeta mode in config.modeMetas.starModeMetas.All())
        {
            ExpectIds(config.skillPassiveMetas, mode.passives, mode, "passives");
            ExpectIds(config.skillToolMetas, mode.star_skills, mode, "star_skills");
            Expect(mode.star_trans_value > 0, mode, "star_trans_value: must be above 0");
            Warn(mode.star_win_count <= 0, mode, "star_win_count: must be above 0, or no number of stars wins the battle");
            foreach (StarDropLevelMeta level in mode.listSDM.SelectMany(band => band.listSDLM))
            {
                Expect(level.nodeDropStar != null, level, "exp_dropStar: is required");
                // The star_power must match exactly: if the tables only have stars of 1 and 5, a
                // level with the spValue 3 is reported.
                Expect(config.dynamicMetas.All().Exists(item => item.star_power == level.spValue), level, $"spValue: no star in the tables has the star_power {level.spValue}");
            }
        }
    }

    /// <summary>
    /// Reports match durations that are negative, or whose sum exceeds <see cref="GameLogic.LastFrame"/>. In the latter case, the battle
    /// would never end.
    /// </summary>
    private void CheckTimes(MatchMeta match)
    {
        (string Key, int Frames)[] others =
        [
            ("extra_frame", match.extra_frame), ("ceremony_frame", match.ceremony_frame),
            ("countdown_delay_frame", match.countdown_delay_frame), ("countdown_frame", match.countdown_frame),
        ];
        // The sum alone can't reveal a negative time, which would offset another one that is too
        // long. The lower limit of total_frame depends on the mode, so it's missing from this
        // list.
        foreach ((string key, int frames) in others) Expect(frames >= 0, match, $"{key}: must be 0 or more");
        // Added up as long, because a Sum of int values throws an exception when it overflows, and
        // the configured numbers can be that large.
        long sum = match.total_frame + others.Sum(time => (long)time.Frames);
        Expect(sum <= GameLogic.LastFrame, match,
            $"total_frame: the sum with {string.Join(", ", others.Select(time => time.Key))} must be at most {GameLogic.LastFrame} (100 minutes), not {sum}");
    }

    private void CheckStarMatch(MatchMeta match)
    {
        Expect(match.total_frame >= GameConst.logicFramesPerSecond, match, "total_frame: must be at least 15 (one second), or the battle ends immediately");
        Warn(match.team_sizes.Count != 2, match, "team_sizes: a star battle needs two teams, such as {3, 3}");
        // For the team sizes {3, 3} and four ids, roles is 6 and counted is 4, so the message says
        // that the stars of 2 roles don't count.
        int roles = match.team_sizes.Sum(), counted = match.team_player_ids.Count;
        Expect(counted >= roles, match, $"team_player_ids: needs an id for each of the {roles} roles in team_sizes, or the stars of {roles - counted} roles don't count");
    }

    /// <summary>Checks that the map has what the match needs, such as stars and enough spawn points.</summary>
    private void CheckMap(GameConfig config, MatchMeta match)
    {
        // Without a loaded map, there is nothing to compare, so this method reports nothing.
        if (Resources.Load<CollideConfigAsset>(GameConfig.MapPath(match.env_name, match.env_cfg_index)) is not { } map) return;
        string name = $"Map/{match.env_name}.map";
        Warn(match.hole_speed <= 0 && map.listHoleConfigs.Count > 0, match, $"hole_speed: must be above 0, or roles never get out of the holes in {name}");
        if (match.mode_type != (int)GameModeType.Star) return;
        bool hasStars = map.listDynamicConfigs.Exists(item => config.dynamicMetas.Get(item.genID)?.type == DynamicItemType.Star);
        Warn(!hasStars, match, $"env_cfg_index: variant {match.env_cfg_index} of {name} spawns no stars, so there are only those that killed roles drop: add lines such as \"item Star_25 20 20 every 90\" to the map");
        for (int team = 0; team < match.team_sizes.Count; team++)
        {
            // Teams are numbered from 0, in the order of team_sizes. For {3, 3} and a map with
            // three spawn points for team 0 but two for team 1, only team 1 is reported. Surplus
            // spawn points are fine.
            int roles = match.team_sizes[team], places = map.listRoleGeneraterConfigs.Count(spawn => spawn.teamID == team);
            Expect(roles <= places, match, $"team_sizes: team {team} has {roles} roles, but {name} has \"spawn\" lines for only {places}");
        }
    }
}
