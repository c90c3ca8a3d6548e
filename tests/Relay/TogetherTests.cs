using System;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class TogetherTests
{
    [Theory]
    [InlineData("'QuitFight'")]
    [InlineData("'RoleDead', { rank = 2 }")]
    public void After_a_battle_with_friends_or_out_of_it_Again_leads_into_the_next(string end)
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run($"require('Signals').send({end})");
        game.Until(() => Scene.FindAny("Again").Exists());
        game.Run("local button = Zorva.Engine.Scene.FindAny('Again'):Get(Zorva.Engine.Button) button.Clicked:Raise(button.Owner)");
        game.Until(() => Scene.FindAny("BattlePanel").Exists() && GameLogic.s_logicFrame > 0);
        Assert.EndsWith("-2", GameMain.s_gameConfig.commonConfig.serverName);
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void The_longest_name_covers_nobody_elses_in_the_results()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        StartOptions.playerName = "Marie-Wilhelmine Wum";
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        StartOptions.playerName = "";
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(() => Scene.FindAny("Again").Exists());
        Label name = Scene.Find("UIRoot/Results")!.Below<Label>().Single(label => label.Text.StartsWith("Marie", StringComparison.Ordinal));
        Assert.True(name.Shrinks);
        Assert.InRange(name.Width, 100, 140);
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Before_a_battle_with_friends_only_its_goal_is_told()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        Assert.Equal((true, false), Shown());
        game.Until(() => Shown() == (false, true));
        Assert.True(GameMain.s_gameLogic.HasPreOver());
        game.Run("require('Play').leave()");

        static (bool Goal, bool Hint) Shown() => (Scene.FindAny("goal")!.Active, Scene.FindAny("hint")!.Active);
    }

    [Fact]
    public void Who_does_not_know_the_password_is_asked_for_it()
    {
        using RelayRun relay = new("--players 1 --password Süß");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => Scene.FindAny("Password").Exists());
        var input = ((NullBackend)game.Loop.Backend).Input;
        foreach (char letter in "Süßer") input.Add(new RawInput(RawInputKind.Text, letter));
        input.AddRange(Enumerable.Repeat(new RawInput(RawInputKind.KeyDown, (int)Key.Backspace), 2));
        game.Frames(2);
        input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.Enter));
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        game.Run("require('Play').leave()");
        StartOptions.password = "";
    }

    [Fact]
    public void Who_comes_before_the_relay_reads_so_and_gets_in_once_it_is_there()
    {
        using TcpListener place = new(IPAddress.Loopback, 0);
        place.Start();
        int port = ((IPEndPoint)place.LocalEndpoint).Port;
        place.Stop();
        using GameRun game = new();
        game.Join($"127.0.0.1:{port}");
        game.Until(() => Shows("Waiting", "No relay runs here yet"));
        using RelayRun relay = new($"--players 1 --port {port}");
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Who_waits_in_the_room_reads_it_when_the_relay_no_longer_answers()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => Shows("Waiting", "Guest"));
        // It takes connections, and says nothing.
        relay.Do("mute Guest 8");
        game.Until(() => Shows("Waiting", "No relay runs here any more"));
        game.Until(() => Shows("Waiting", "Guest"));
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void A_name_that_nobody_knows_is_told_at_once()
    {
        ServerNames.Ask = static _ => throw new SocketException((int)SocketError.HostNotFound);
        using GameRun game = new();
        game.Join("arena.tset");
        game.Until(() => Scene.Find("UIRoot/MainMenu").Exists());
        ServerNames.Ask = Dns.GetHostAddresses;
        Assert.True(Shows("MainMenu", "Nobody knows a machine \"arena.tset\""));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whose_place_another_window_takes_reads_so_and_stays_out(int players)
    {
        using RelayRun relay = new($"--players {players}");
        using GameRun game = new();
        game.Join(relay.Address);
        // Alone he is in the battle by then, else in the room.
        game.Until(() => players == 1 ? GameLogic.s_logicFrame > 0 : Shows("Waiting", "Guest"));
        using RelayFriend other = new(relay.Port);
        other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue);
        game.Until(() => Scene.Find("UIRoot/MainMenu").Exists());
        Assert.True(Shows("MainMenu", "another window"));
        game.Frames(150);
        Assert.Single(other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue).players);
    }

    [Theory]
    [InlineData("", 3, "Bob 0, Cid 0, Guest 0, Tavi 1, Borr 1, Pim 1")]
    [InlineData("--teams 0 --bots 2", 3, "Bob 0, Cid 1, Guest 0, Tavi 1, Borr 0")]
    [InlineData("", 2, "Bob 0, Cid 0, Guest 1, Tavi 1")]
    public void Friends_belong_to_teams_that_the_match_has_and_bots_fill_them_up(string options, int size, string expected)
    {
        using RelayRun relay = new("--players 3 " + options);
        using GameRun game = new();
        using RelayFriend bob = new(relay.Port), cid = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        cid.Enter("Cid", BattleVersion.Current);
        GameMain.s_gameConfig.matchMetas.Get(1)!.team_sizes = [size, size];
        game.Join(relay.Address);
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        Assert.Equal(expected, string.Join(", ", GameLogic.s_roles.All().OrderBy(role => role.id).Select(role => $"{role.name} {role.model.TeamID}")));
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Where_no_datagram_gets_through_a_battle_goes_over_TCP_and_who_is_cut_in_the_room_stays_in_it()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        relay.Do("loss 100");
        game.Join(relay.Address);
        game.Until(() => Shows("Waiting", "Guest"));
        relay.Do("cut Guest");
        relay.Line("> cut Guest");
        using RelayFriend bob = JoinedByBob(game, relay);
        using RelayFriend fights = RelayFriend.Fight(relay.Port, "Bob");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Nobody_can_guess_the_number_that_a_players_datagrams_begin_with()
    {
        using RelayRun relay = new("--players 1");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        uint first = GameMain.s_netFight!.GetConv();
        relay.Do("cut Guest");
        game.Until(() => GameMain.s_netFight!.GetConv() != first);
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Whose_line_breaks_just_before_the_battle_begins_sees_his_role_once_he_is_back()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        game.Join(relay.Address);
        using RelayFriend bob = JoinedByBob(game, relay);
        using RelayFriend fights = RelayFriend.Fight(relay.Port, "Bob");
        game.Until(() => Shows("News", "when the others have loaded"));
        relay.Do("cut Guest");
        relay.Line("> cut Guest");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        relay.Line("the battle begins");
        game.Until(() => GameLogic.s_logicFrame > 0 && !GameLogic.s_reconnect);
        game.Frames(30);
        Assert.False(GameMain.s_cameraController!.ceremony);
        Assert.InRange(GameLogic.s_roles.player!.view!.GoHolder!.Transform.LocalPosition.Y, 0, 3);
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void Whose_relay_begins_anew_reads_in_its_room_that_his_battle_is_over()
    {
        int port;
        using GameRun game = new();
        using (RelayRun relay = new("--players 1"))
        {
            port = relay.Port;
            game.Join(relay.Address);
            game.Until(() => GameLogic.s_logicFrame > 0);
        }
        using RelayRun next = new($"--players 2 --port {port}");
        game.Until(() => Shows("Waiting", "Guest"));
        Assert.True(Shows("Waiting", "Your battle ended"));
        game.Run("require('Play').leave()");
    }

    [Fact]
    public void A_battle_tells_what_becomes_of_the_others()
    {
        using RelayRun relay = new("--players 2 --rate 60");
        using GameRun game = new();
        game.Join(relay.Address);
        using RelayFriend bob = JoinedByBob(game, relay);
        using RelayFriend fights = RelayFriend.Fight(relay.Port, "Bob");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        game.Until(() => GameLogic.s_logicFrame is > 110 and < 200);
        fights.Say(3, 1, RelayFriend.Moves(100, 5));
        Tells("Bob's battle has parted from the others");
        relay.Do("cut Bob");
        Tells("Bob has lost the line");
        using RelayFriend back = new(relay.Port);
        back.Enter("Bob", BattleVersion.Current);
        Tells("Bob is back");
        // A line that comes and goes all the time doesn't hold up what has become of him since.
        game.Run("for i = 1, 1000 do require('UI.News').tell('Bob is here or there', 2) end");
        back.Leave("Bob");
        Tells("Bob has left");
        game.Run("require('Play').leave()");

        void Tells(string line) => game.Until(() => Shows("News", line));
    }

    [Fact]
    public void A_relay_that_answers_but_brings_no_frames_is_left_in_the_end()
    {
        using StuckRelay relay = new();
        using GameRun game = new();
        game.Run("require('FightLine').PATIENCE = 4");
        game.Join(relay.Address);
        game.Until(() =>
        {
            relay.Serve();
            return Scene.Find("UIRoot/MainMenu").Exists();
        });
        Assert.True(Shows("MainMenu", "connection was lost"));
    }

    [Theory]
    [InlineData("1p-1a-1a-1a-1a-1a-1a", "at most 6 roles")]
    [InlineData("1a-1a", "nobody in it is you")]
    [InlineData("1p-77a", "there is no skin 77")]
    public void A_battle_that_cannot_be_built_leads_back_to_the_menu_which_tells_why(string lineUp, string reason)
    {
        using GameRun game = new();
        game.Run($"require('UI.MainMenu').close() local Play = require('Play') Play.fight({{ match = 1, seed = 7, lineUp = '{lineUp}' }}, nil, Play.leave)");
        game.Until(() => Scene.Find("UIRoot/MainMenu").Exists());
        Assert.True(Shows("MainMenu", reason));
        Assert.False(Scene.Find("UIRoot/Loading").Exists());
    }

    /// <summary>Bob comes into the room, and the game builds the battle with him.</summary>
    private static RelayFriend JoinedByBob(GameRun game, RelayRun relay)
    {
        RelayFriend bob = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        return bob;
    }

    private static bool Shows(string screen, string words) =>
        Scene.Find("UIRoot/" + screen) is { } shown && shown.Below<Label>().Any(label => label.Text.Contains(words));
}
