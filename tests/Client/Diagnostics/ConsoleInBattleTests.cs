/*
 * Tests the developer console inside a running battle. One test opens the console and checks that
 * the logic frames go on, without key input and even after a script error. The other passes
 * command lines straight to the command repository and checks the replies, then the log switches
 * that the last of these commands left behind.
 */
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ConsoleInBattleTests
{
    [Fact]
    public void A_battle_continues_while_the_console_is_open_but_does_not_receive_keys()
    {
        using PlayedBattle battle = new();
        battle.Hold(Key.W).LogicFrames(5);
        Scene.FindAny("Console")!.Get<ConsoleToggler>()!.ToggleConsole();
        battle.Frames(2);
        Gui.Paint(EngineLoop.Current!.Picture.Screen);
        Assert.True(Gui.IsTyping);
        battle.LogicFrames(3);
        // The place is taken three logic frames after the console opened, when the W key from
        // before must no longer move the player. From here on, D and J must have no effect either.
        FixVec3 place = battle.Player.model.coord;
        battle.Hold(Key.D, Key.J).LogicFrames(5);
        Assert.Equal(place, battle.Player.model.coord);
        Assert.False(battle.Ui.uiJoystick_Skill1!.joystick_KeyDown);

        // An error in a script must reach the console log with its Lua call stack, and the frame
        // counter must still rise.
        int frame = GameLogic.s_logicFrame;
        QVEngine.EngineSystem.Instance!.LuaScriptManager.DoString("local function fail() error('a broken script') end fail()");
        battle.LogicFrames(2);
        Assert.Contains("a broken script", ConsoleLog.Instance.log);
        Assert.Contains("in function 'fail'", ConsoleLog.Instance.log);
        Assert.True(GameLogic.s_logicFrame > frame);
    }

    [Fact]
    public void Console_commands_reply_with_lines_of_at_most_80_characters()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(5);
        foreach ((string line, string reply) in new[]
        {
            ("help", "lua CODE: "),
            ("lua 1 + 1, 'a  b'", "2  a  b"),
            ("lua x = 5", "Done."),
            ("lua ('星'):rep(100)", "星"),
            ("lua nothing.at.all", "attempt to index"),
            ("slow", " ms"),
            ("stats", "Your skills: pressed 0/0/0"),
            ("log", "Why doesn't my skill start"),
            ("log nonsense", "There is no log type or group 'nonsense'"),
            ("log skill me", "The ID must be a number"),
            ("log skill", "The log file is"),
        })
        {
            // Splitting at single spaces turns a double space into an empty word, so the command
            // can restore 'a  b' when it joins its words.
            string[] words = line.Split(' ');
            string answer = ConsoleCommandsRepository.Instance.ExecuteCommand(words[0], words[1..]);
            Assert.True(answer.Contains(reply), $"The console command \"{line}\" replies: {answer}");
            // U+FFFD would show that a character was cut apart: 100 stars take 300 bytes in UTF-8,
            // three for each, and must be broken between characters.
            Assert.DoesNotContain('\uFFFD', answer);
            Assert.All(answer.Split('\n'), text => Assert.InRange(text.Length, 0, 80));
        }

        // The last one is a creature that hasn't been summoned yet.
        Assert.All([battle.Player.id, battle.Enemy.id, RoleManager.c_nSummonIDStart + 1], id => Assert.True(GameLog.IsLogSkill(GameLogType.Skill_SkillExeFailed, id)));
        // The last row switched on the skill logs, but this type must stay off.
        Assert.False(GameLog.IsLog(GameLogType.Skill_NotValidation));
        Assert.Contains("Debug log switched off", ConsoleCommandsRepository.Instance.ExecuteCommand("log", ["off"]));
        Assert.False(GameLog.s_logEnable || GameLog.IsLog(GameLogType.Skill_SkillExeFailed));
    }
}
