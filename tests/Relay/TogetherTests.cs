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
    [InlineData("'RoleDead', { dead = 1, rank = 2 }")]
    public void The_play_again_button_joins_the_next_online_battle(string end)
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run($"require('Signals').send({end})");
        game.Until(() => Scene.FindAny("Play again").Exists());
        game.Run("local button = Zorva.Engine.Scene.FindAny('Play again'):Get(Zorva.Engine.Button) button.Clicked:Raise(button.Owner)");
        game.Until(() => Scene.FindAny("BattlePanel").Exists() && GameLogic.s_logicFrame > 0);
        Assert.EndsWith("-2", GameMain.s_gameConfig.commonConfig.serverName);
        game.Leave();
    }

    [Fact]
    public void The_results_screen_shrinks_long_player_names_to_fit()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        StartOptions.playerName = "Marie-Wilhelmine Wum";
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        StartOptions.playerName = "";
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(() => Scene.FindAny("Play again").Exists());
        Label name = Scene.Find("UIRoot/Results")!.Below<Label>().Single(label => label.Text.StartsWith("Marie", StringComparison.Ordinal));
        Assert.True(name.Shrinks);
        Assert.InRange(name.Width, 100, 140);
        game.Leave();
    }

    [Fact]
    public void A_hint_replaces_the_goal_of_the_battle_after_the_countdown()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        Assert.Equal((true, false), Shown());
        game.Until(() => Shown() == (false, true));
        Assert.True(GameMain.s_gameLogic.HasPreOver());
        game.Leave();

        static (bool Goal, bool Hint) Shown() => (Scene.FindAny("goal")!.Active, Scene.FindAny("hint")!.Active);
    }

    [Fact]
    public void A_player_without_the_password_is_prompted_for_it()
    {
        const string Password = "Süßüßüßüßüßüßüßüßüßüßüßüßüßüßüß";
        using RelayRun relay = new($"--players 1 --password {Password}");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => Scene.FindAny("Password").Exists());
        var input = ((NullBackend)game.Loop.Backend).Input;
        foreach (char letter in Password + "er") input.Add(new RawInput(RawInputKind.Text, letter));
        input.AddRange([new(RawInputKind.KeyDown, (int)Key.Backspace), new(RawInputKind.KeyRepeat, (int)Key.Backspace)]);
        game.Frames(2);
        input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.Enter));
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        game.Leave();
        StartOptions.password = "";
    }

    [Fact]
    public void A_client_that_starts_before_the_relay_waits_and_then_joins()
    {
        using TcpListener reserved = new(IPAddress.Loopback, 0);
        reserved.Start();
        int port = ((IPEndPoint)reserved.LocalEndpoint).Port;
        reserved.Stop();
        using GameRun game = new();
        game.Join($"127.0.0.1:{port}");
        game.Until(() => Shows("Waiting", "No relay is running on this machine"));
        using RelayRun relay = new($"--players 1 --port {port}");
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        game.Leave();
    }

    [Fact]
    public void A_waiting_player_is_told_when_the_relay_stops_responding()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => Shows("Waiting", "Guest"));
        // For eight seconds, the relay accepts the player's connections but doesn't respond.
        relay.Do("mute Guest 8");
        game.Until(() => Shows("Waiting", "The relay on this machine has stopped"));
        game.Until(() => Shows("Waiting", "Guest"));
        game.Leave();
    }

    [Fact]
    public void An_unknown_host_name_is_reported_at_once()
    {
        ServerNames.Ask = static _ => throw new SocketException((int)SocketError.HostNotFound);
        using GameRun game = new();
        game.Join("arena.tset");
        game.UntilMenu();
        ServerNames.Ask = Dns.GetHostAddresses;
        Assert.True(Shows("MainMenu", "The server \"arena.tset\" wasn't found"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_client_that_was_replaced_by_a_newer_one_does_not_rejoin(int players)
    {
        using RelayRun relay = new($"--players {players}");
        using GameRun game = new();
        game.Join(relay.Address);
        // With one player the battle starts at once; with two, the first one waits in the room.
        game.Until(() => players == 1 ? GameLogic.s_logicFrame > 0 : Shows("Waiting", "Guest"));
        using RelayClient other = new(relay.Port);
        other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue);
        game.UntilMenu();
        Assert.True(Shows("MainMenu", "another window"));
        game.Frames(150);
        Assert.Single(other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue).players);
    }

    [Theory]
    [InlineData("", 3, "Bob 0, Cid 0, Guest 0, Tavi 1, Borr 1, Pim 1")]
    [InlineData("--teams 0 --bots 2", 3, "Bob 0, Cid 1, Guest 0, Tavi 1, Borr 0")]
    [InlineData("", 2, "Bob 0, Cid 0, Guest 1, Tavi 1")]
    public void Players_and_bots_are_split_into_the_teams_that_the_match_defines(string options, int size, string expected)
    {
        using RelayRun relay = new("--players 3 " + options);
        using GameRun game = new();
        using RelayClient bob = new(relay.Port), cid = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        cid.Enter("Cid", BattleVersion.Current);
        GameMain.s_gameConfig.matchMetas.Get(1)!.team_sizes = [size, size];
        game.Join(relay.Address);
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        Assert.Equal(expected, string.Join(", ", GameLogic.s_roles.All().OrderBy(role => role.id).Select(role => $"{role.name} {role.model.TeamID}")));
        game.Leave();
    }

    [Fact]
    public void An_online_battle_falls_back_to_TCP_where_UDP_is_blocked()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        relay.Do("loss 100");
        game.Join(relay.Address);
        game.Until(() => Shows("Waiting", "Guest"));
        relay.Do("cut Guest");
        relay.Line("> cut Guest");
        using RelayClient bob = JoinedByBob(game, relay);
        using RelayClient fights = RelayClient.Fight(relay.Port, "Bob");
        fights.Send(new LockstepInitedFightRequest());
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Leave();
    }

    [Fact]
    public void Each_connection_gets_a_new_KCP_session_number()
    {
        using RelayRun relay = new("--players 1");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        uint first = GameMain.s_netFight!.GetConv();
        relay.Do("cut Guest");
        game.Until(() => GameMain.s_netFight!.GetConv() != first);
        game.Leave();
    }

    [Fact]
    public void A_player_who_reconnects_as_the_battle_starts_sees_their_role()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        game.Join(relay.Address);
        using RelayClient bob = JoinedByBob(game, relay);
        using RelayClient fights = RelayClient.Fight(relay.Port, "Bob");
        game.Until(() => Shows("News", "Waiting for the other players"));
        relay.Do("cut Guest");
        relay.Line("> cut Guest");
        fights.Send(new LockstepInitedFightRequest());
        relay.Line("the battle starts");
        game.Until(() => GameLogic.s_logicFrame > 0 && !GameLogic.s_reconnect);
        game.Frames(30);
        Assert.False(GameMain.s_cameraController!.ceremony);
        Assert.InRange(GameLogic.s_roles.player!.view!.GoHolder!.Transform.LocalPosition.Y, 0, 3);
        game.Leave();
    }

    [Fact]
    public void A_player_whose_relay_restarts_learns_that_the_battle_ended()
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
        game.Leave();
    }

    [Fact]
    public void Players_are_told_when_another_player_disconnects_or_reconnects_or_leaves()
    {
        using RelayRun relay = new("--players 2 --rate 60");
        using GameRun game = new();
        game.Join(relay.Address);
        using RelayClient bob = JoinedByBob(game, relay);
        using RelayClient fights = RelayClient.Fight(relay.Port, "Bob");
        fights.Send(new LockstepInitedFightRequest());
        game.Until(() => GameLogic.s_logicFrame is > 110 and < 200);
        fights.Send(RelayClient.Moves(100, 5));
        Tells("Bob's game is out of sync with yours");
        relay.Do("cut Bob");
        Tells("Bob has lost connection");
        using RelayClient back = new(relay.Port);
        back.Enter("Bob", BattleVersion.Current);
        Tells("Bob has reconnected");
        // Many messages about an unstable connection don't delay later news.
        game.Run("for i = 1, 1000 do require('UI.News').tell('Bob is here or there', 2) end");
        back.Leave("Bob");
        Tells("Bob has left");
        game.Leave();

        void Tells(string line) => game.Until(() => Shows("News", line));
    }

    [Fact]
    public void A_client_gives_up_on_a_relay_that_stops_sending_logic_frames()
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
    [InlineData("1a-1a", "you aren't in its line-up")]
    [InlineData("1p-77a", "there is no skin 77")]
    public void The_menu_shows_why_a_battle_failed_to_load(string lineUp, string reason)
    {
        using GameRun game = new();
        game.Run($"require('UI.MainMenu').close() local Play = require('Play') Play.fight({{ match = 1, seed = 7, lineUp = '{lineUp}' }}, nil, Play.leave)");
        game.UntilMenu();
        Assert.True(Shows("MainMenu", reason));
        Assert.False(Scene.Find("UIRoot/Loading").Exists());
    }

    /// <summary>Lets Bob join the room, and waits until the game has loaded the battle.</summary>
    private static RelayClient JoinedByBob(GameRun game, RelayRun relay)
    {
        RelayClient bob = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        game.Until(() => Scene.FindAny("BattlePanel").Exists());
        return bob;
    }

    private static bool Shows(string screen, string words) =>
        Scene.Find("UIRoot/" + screen) is { } shown && shown.Below<Label>().Any(label => label.Text.Contains(words));
}
