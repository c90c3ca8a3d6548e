/*
 * Checks that a recorded battle survives being saved and loaded, that damaged files are rejected
 * with a useful message and that playback detects differences. The constructor fills _replay with
 * one player and two frames, which nearly all tests start from. Text renders this recording in the
 * text format, and File writes a possibly altered version to disk for LoadReplay. LogLines
 * collects the log, so that tests can demand exactly one line.
 */
using System;
using System.Collections.Generic;
using System.IO;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ReplayTests
{
    private readonly ReplayManager _replay = new();

    public ReplayTests()
    {
        // A replay is rejected if its build differs from the current one, so the version has to be
        // set before anything is written or read.
        GameConst.s_versionBuild = "20";
        // The name contains a bracket, a comma and a line break, which are also separators in the
        // text format.
        _replay.info.AddPlayer(1, 3, "An],n\na", 0, true);
        ReplayFrame frame = Record(12, 7, null);
        (frame.fps, frame.rtt) = (30, 45);
        frame.hashes.AddRange([3, 4]);
        frame.randoms.AddRange([5, 1, 2, 31, 9, 1, 2, 17]);
        frame.framers.AddRange([3, 7]);
        // The players cover one action, several actions with different numbers of values, and no
        // action. The last one must still appear in the text, as an empty entry.
        frame.data = [Player(1, Table.Action(ActionType.Move, 90)), Player(2, Table.Action(ActionType.Move, -1), Table.Action((ActionType)8, 1, 45, 300, 6)), Player(3)];
        Record(13, -8, []);
    }

    private static FightPlayerAction Player(int role, params FightAction[] actions)
    {
        FightPlayerAction player = new() { roleIndex = role };
        player.actions.AddRange(actions);
        return player;
    }

    private ReplayFrame Record(int number, int hash, List<FightPlayerAction>? data)
    {
        ReplayFrame frame = new() { frame = number, hash = hash, data = data };
        _replay.listFrames.Add(frame);
        return frame;
    }

    private string Text()
    {
        StringWriter text = new();
        ReplayText.Write(_replay, text, false);
        return text.ToString();
    }

    /// <summary>
    /// This method hides the File class within these tests, so calls to the class need its full
    /// name. The file is overwritten by each call.
    /// </summary>
    private static string File(string text)
    {
        string path = Folders.PersistentData + "/damaged.txt";
        Directory.CreateDirectory(Folders.PersistentData);
        System.IO.File.WriteAllText(path, text);
        return path;
    }

    [Fact]
    public void A_replay_can_be_saved_and_loaded_even_if_names_contain_special_characters()
    {
        (_replay.info.sceneName, _replay.info.serverName, _replay.info.seed) = ("Map1", "a/b:c", long.MinValue);
        _replay.SaveReplay();
        string first = _replay.pathReplay;
        _replay.SaveReplay();
        // A second save gets its own path and must not overwrite the first.
        Assert.NotEqual(first, _replay.pathReplay);
        // Characters that are not suitable for file names are replaced by underscores, so a/b:c
        // becomes a_b_c.
        Assert.StartsWith("replay_game_Map1__a_b_c_", Path.GetFileName(first));

        ReplayManager read = new();
        Assert.True(read.LoadReplay(first));
        Assert.Equal("An  n a", read.info.list[0].name);
        Assert.Equal(long.MinValue, read.info.seed);
        StringWriter again = new();
        ReplayText.Write(read, again, false);
        // The recording still has the original name and the loaded copy the cleaned one, but both
        // give the same text, as the writer replaces the separators.
        Assert.Equal(Text(), again.ToString());
        Assert.Contains("[f:12:30:45],[h:7:3:4],[rd:8:5:1:2:31:9:1:2:17],[fr:2:3:7],[(r:1)-(t:1:90)],[(r:2)-(t:1:-1)_(t:8:1:45:300:6)],[(r:3)-]", again.ToString());
    }

    [Fact]
    public void The_latest_replay_is_loaded_by_default_even_if_the_clock_was_set_back()
    {
        for (int i = 0; i < 20; i++)
        {
            _replay.SaveReplay();
            // The earlier files seem to be written tomorrow, so choosing the latest by write time
            // would miss the last save. Only that one has the seed 5.
            System.IO.File.SetLastWriteTimeUtc(_replay.pathReplay, DateTime.UtcNow.AddDays(1));
        }
        _replay.info.seed = 5;
        _replay.SaveReplay();
        _replay.pathReplay = "";
        Assert.True(_replay.LoadReplay(null));
        Assert.Equal(5, _replay.info.seed);
    }

    [Fact]
    public void A_script_that_saves_the_replay_too_late_does_not_replace_it_with_an_empty_one()
    {
        _replay.SaveReplay();
        _replay.Destroy();
        using LogLines log = new();
        _replay.SaveReplay();
        // After Destroy there are no frames left. Saving then only logs a line, and the file from
        // before is still the latest, with its 2 frames.
        Assert.Contains("nothing is recorded", Assert.Single(log));
        Assert.True(_replay.LoadReplay(null));
        Assert.Equal(2, _replay.GetFrameCount());
    }

    [Fact]
    public void Old_replays_without_a_battle_version_can_be_loaded_but_may_differ_from_the_battle()
    {
        string text = Text();
        ReplayManager read = new();
        // The text is cut off where the battle version begins, which leaves the frames before it
        // intact.
        Assert.True(read.LoadReplay(File(text[..text.IndexOf("[battle_version", StringComparison.Ordinal)])));
        Assert.Equal(2, read.GetFrameCount());
        // Even the replay's own hash does not make the tables count as equal, because without a
        // battle version that cannot be known.
        read.CheckTables(read.info.configHash);
        Assert.True(read.HasOtherTables);
    }

    /// <summary>
    /// Each row replaces one piece of the text and names what the log must contain. A missing value
    /// and an unreadable one are reported at the same line, as both seed rows show.
    /// </summary>
    [Theory]
    [InlineData("[seed:0]", "[seed:x]", "line 16")]
    [InlineData("[seed:0]", "", "line 16")]
    [InlineData("[count:1]", "[count:99999999999]", "line 21")]
    [InlineData("[count:2]", "[count:3]", "line 26")]
    [InlineData("],[name:", "][name:", "line 22")]
    [InlineData("[f:13:0:0],", "", "line 25")]
    [InlineData("[rd:8:", "[rd:9:", "line 24")]
    [InlineData("(t:1:90)", "(t:", "line 24")]
    [InlineData("[version_build:20]", "[version_build:19]", "is not equal to current")]
    [InlineData("[replay_version:1]", "", "line 1")]
    public void An_invalid_replay_is_rejected_and_one_log_line_describes_the_error(string text, string damage, string where)
    {
        string whole = Text();
        // If the text no longer contained this piece, Replace would change nothing and the replay
        // would be valid.
        Assert.Contains(text, whole);
        using LogLines log = new();
        Assert.False(_replay.LoadReplay(File(whole.Replace(text, damage))));
        Assert.Contains(where, Assert.Single(log));
        // A failed load also discards the frames and the player recorded before, so no half-read
        // mixture remains.
        Assert.Equal((0, 0), (_replay.GetFrameCount(), _replay.info.GetPlayerCount()));
    }

    [Theory, InlineData("none.replay"), InlineData("none.txt"), InlineData("text.replay")]
    public void Trying_to_load_a_missing_or_unreadable_replay_logs_only_one_line(string name)
    {
        // File is called only to create the folder. The file written here has the extension of a
        // replay but is no archive.
        System.IO.File.WriteAllText(Path.GetDirectoryName(File(""))! + "/text.replay", "no archive");
        using LogLines log = new();
        Assert.False(_replay.LoadReplay($"{Folders.PersistentData}/{name}"));
        Assert.Single(log);
    }

    [Fact]
    public void Playback_logs_the_first_difference_from_the_recording()
    {
        using LogLines log = new();
        // The new frame gets the hash of the first recorded one, which is renumbered from 12 to 0
        // to match. Only the random numbers differ then, 4 against 8, and the log must name them.
        _replay.BeginRecord(0, true).hash = 7;
        _replay.listFrames[0].frame = 0;
        _replay.frameCurrent!.randoms.AddRange([5, 1, 2, 31]);
        _replay.CheckSum();
        Assert.EndsWith("Logic frame: [0] check sum failed! Src randoms num: 8, current caculate randoms num: 4", Assert.Single(log));
    }
}
