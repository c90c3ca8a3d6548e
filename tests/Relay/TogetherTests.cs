/*
 * Tests online play from the player's side: GameRun drives a game client, RelayRun runs the relay,
 * and RelayClient plays the other people in the room. A test usually joins, lets Until advance the
 * game to a certain screen or logic frame, disturbs something, and checks what the player then
 * sees. The relay is steered with text commands such as cut and mute, the game with scripts,
 * clicks and raw input. Player name, password and host lookup are static, so the constructor and
 * Dispose set and reset them around each test.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;
using static Zorva.Tests.GameRun;

namespace Zorva.Tests;

public sealed class TogetherTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so each one starts with this name. Relay
    /// commands such as "cut Ann" rely on it.
    /// </summary>
    public TogetherTests() => StartOptions.playerName = "Ann";

    public void Dispose()
    {
        // Static values outlive the test instance, so a changed name or a replaced lookup would
        // otherwise reach the tests that run later.
        StartOptions.playerName = StartOptions.password = "";
        ServerNames.Ask = Dns.GetHostAddresses;
    }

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
        game.Until(static () => ShowsFinalResults || Shows("BattleMenu"));
        // Either ending may lead to the results or to the battle menu, and both have an "again"
        // button, so the test clicks on whichever screen is open.
        game.Click(Shows("Results") ? "Results" : "BattleMenu", "again");
        game.Until(static () => Shows("BattlePanel") && GameLogic.s_logicFrame > 0);
        // The suffix tells the second battle from the first, whose panel and frame count could
        // also satisfy the wait above.
        Assert.EndsWith("-2", GameMain.s_gameConfig.commonConfig.serverName);
        game.Leave();
    }

    /// <summary>
    /// The stored skin 90 stands for a choice that is no longer offered. The test asks the game's
    /// own script which skin it picks instead, and expects the role in the battle to have that
    /// name, so no particular replacement is fixed here.
    /// </summary>
    [Fact]
    public void A_player_whose_role_can_no_longer_be_chosen_joins_with_another_one()
    {
        const int Slime = 90;
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        Prefs.Set("Skin", Slime);
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run("skin = require('Play').skin_name()");
        Assert.Equal(game.Get("skin"), GameLogic.s_roles.player!.model.meta.name);
        game.Leave();
    }

    [Fact]
    public void The_results_screen_shrinks_long_player_names_to_fit()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        // This replaces the constructor's short name and has to happen before joining, since the
        // battle takes the name from there.
        StartOptions.playerName = "Marie-Wilhelmine Wum";
        game.Join(relay.Address);
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(static () => ShowsFinalResults);
        Label name = Scene.Find("UIRoot/Results")!.Below<Label>().Single(label => label.Text.Contains(StartOptions.playerName));
        Assert.True(name.Shrinks);
        // The lower bound of 1 rules out a label that fits only because it has no width left.
        Assert.InRange(name.Width, 1, name.Owner.Parent!.Get<Widget>()!.Width);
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
        // Both flags are compared as a pair, so a moment in which goal and hint are both visible,
        // or both hidden, doesn't end the wait.
        game.Until(() => Shown() == (false, true));
        Assert.True(GameMain.s_gameLogic.HasPreOver());
        game.Leave();

        static (bool Goal, bool Hint) Shown() => (Shows("BattlePanel", "goal"), Shows("BattlePanel", "hint"));
    }

    [Fact]
    public void A_player_without_the_password_is_prompted_for_it()
    {
        // The umlauts and sharp s take two bytes each in UTF-8, so the password is much longer in
        // bytes than in letters.
        const string Password = "Süßüßüßüßüßüßüßüßüßüßüßüßüßüßüß";
        using RelayRun relay = new($"--players 1 --password {Password}");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(static () => Shows("Password"));
        var input = game.Backend.Input;
        // Two letters too many are typed, then removed by one pressed and one repeated Backspace.
        // The exact password remains only if both kinds of key event delete a letter.
        foreach (char letter in Password + "er") input.Add(new RawInput(RawInputKind.Text, letter));
        input.AddRange([new(RawInputKind.KeyDown, (int)Key.Backspace), new(RawInputKind.KeyRepeat, (int)Key.Backspace)]);
        // Gives the game frames to process the queued input before the button is clicked.
        game.Frames(2);
        game.Click("Password", "join");
        game.Until(static () => Shows("BattlePanel"));
        game.Leave();
    }

    [Fact]
    public void A_client_that_starts_before_the_relay_waits_and_then_joins()
    {
        using TcpListener reserved = new(IPAddress.Loopback, 0);
        // Port 0 lets the system pick a free port. Stopping the listener releases it, so the
        // client can try the number while nobody listens and the relay can take it later.
        reserved.Start();
        int port = ((IPEndPoint)reserved.LocalEndpoint).Port;
        reserved.Stop();
        using GameRun game = new();
        game.Join($"127.0.0.1:{port}");
        // Waiting for the advice proves that the client has already failed to connect before the
        // relay starts.
        game.Until(HasAdvice);
        using RelayRun relay = new($"--players 1 --port {port}");
        game.Until(static () => Shows("BattlePanel"));
        game.Leave();
    }

    /// <summary>
    /// Two causes are compared: first no relay is running, then a running one falls silent. The
    /// first hint is kept so that the second can be shown to differ, and the client must return to
    /// the lobby by itself once the relay answers again.
    /// </summary>
    [Fact]
    public void A_waiting_player_is_told_when_the_relay_stops_responding()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        // Nothing listens on this port.
        game.Join("127.0.0.1:1");
        game.Until(HasAdvice);
        string? notRunning = Text("Waiting", "hint");
        game.Leave();
        game.Join(relay.Address);
        game.Until(IsInLobby);
        // For eight seconds, the relay accepts the player's connections but doesn't respond.
        relay.Do("mute Ann 8");
        game.Until(HasAdvice);
        Assert.False(IsInLobby());
        Assert.NotEqual(notRunning, Text("Waiting", "hint"));
        game.Until(IsInLobby);
        game.Leave();
    }

    [Fact]
    public void A_waiting_player_is_told_who_could_not_join_because_of_another_version()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(IsInLobby);
        using RelayClient bob = new(relay.Port);
        // Any version other than the current one will do. Bob later enters again with the matching
        // version, which fills the room and starts the battle.
        bob.Enter("Bob", BattleVersion.Current + 2);
        game.Until(HasAdvice);
        Assert.Contains("Bob", Text("Waiting", "hint"));
        bob.Enter("Bob", BattleVersion.Current);
        game.Until(static () => Shows("BattlePanel"));
        game.Leave();
    }

    [Fact]
    public void An_unknown_host_name_is_reported_at_once()
    {
        // Failing in the replaced lookup keeps the test independent of a real name server.
        ServerNames.Ask = static _ => throw new SocketException((int)SocketError.HostNotFound);
        using GameRun game = new();
        game.Join("arena.tset");
        game.UntilMenu();
        Assert.Contains("arena.tset", Reason);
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
        game.Until(() => players == 1 ? GameLogic.s_logicFrame > 0 : IsInLobby());
        using RelayClient other = new(relay.Port);
        // Using the same player ID makes this the same person in a second window, and the largest
        // possible join time makes it the newer one.
        other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue);
        game.UntilMenu();
        // To play in both windows, the player needs this option.
        Assert.Contains("--as", Reason);
        // These frames give the replaced client time to attempt an unwanted return before the room
        // is checked.
        game.Frames(150);
        Assert.Single(other.Enter(Prefs.Get("PlayerId", ""), BattleVersion.Current, joinTime: long.MaxValue).players);
    }

    /// <summary>
    /// The expected text lists each role with its team, ordered by role ID; Bob and Cid enter
    /// before Ann. With teams of three, the three people fill team 0 and three bots form team 1.
    /// With teams of two, Ann no longer fits beside Bob and Cid, so she goes to team 1 with one
    /// bot. With "--teams 0 --bots 2", the roles alternate between the teams, bots included.
    /// </summary>
    [Theory]
    [InlineData("", 3, "Bob 0, Cid 0, Ann 0, Bot4 1, Bot5 1, Bot6 1")]
    [InlineData("--teams 0 --bots 2", 3, "Bob 0, Cid 1, Ann 0, Bot4 1, Bot5 0")]
    [InlineData("", 2, "Bob 0, Cid 0, Ann 1, Bot4 1")]
    public void Players_and_bots_are_split_into_the_teams_that_the_match_defines(string options, int size, string expected)
    {
        using RelayRun relay = new("--players 3 " + options);
        using GameRun game = new();
        using RelayClient bob = new(relay.Port), cid = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        cid.Enter("Cid", BattleVersion.Current);
        GameMain.s_gameConfig.matchMetas.Get(1)!.team_sizes = [size, size];
        // Fixed names make the bots predictable: the fourth role becomes Bot4, and so on.
        game.Run("require('Play').NAMES = { 'Bot1', 'Bot2', 'Bot3', 'Bot4', 'Bot5', 'Bot6' }");
        game.Join(relay.Address);
        game.Until(static () => Shows("BattlePanel"));
        Assert.Equal(expected, string.Join(", ", GameLogic.s_roles.All().OrderBy(role => role.id).Select(role => $"{role.name} {role.model.TeamID}")));
        game.Leave();
    }

    /// <summary>
    /// The loss is set before Ann joins and her connection is cut while she waits in the lobby, so
    /// she must reconnect before the battle. Reaching a logic frame then shows that frames arrive
    /// in spite of the total loss.
    /// </summary>
    [Fact]
    public void An_online_battle_falls_back_to_TCP_where_UDP_is_blocked()
    {
        using RelayRun relay = new("--players 2");
        using GameRun game = new();
        relay.Do("loss 100");
        game.Join(relay.Address);
        game.Until(IsInLobby);
        relay.Do("cut Ann");
        relay.Line("> cut Ann");
        using RelayClient bob = JoinedByBob(game, relay);
        using RelayClient fights = RelayClient.Fight(relay.Port, "Bob");
        // The battle starts only after Bob's side has reported that it is ready too.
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
        relay.Do("cut Ann");
        // KCP rejects packets that carry another session number, so a new number keeps leftovers
        // of the old connection out. The number is read anew from the static field at each check.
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
        // The news say that the game is waiting for the other player.
        game.Until(static () => Text("News", "line") is { Length: > 0 });
        // Ann is cut before Bob reports ready, so the battle starts while she is away. Changing
        // this order would test an ordinary reconnect instead.
        relay.Do("cut Ann");
        relay.Line("> cut Ann");
        fights.Send(new LockstepInitedFightRequest());
        relay.Line("the battle starts");
        // A logic frame alone isn't enough: the client must also have finished reconnecting before
        // the camera and the role's height are checked.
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
        // The new relay uses the old port but wants two players, so the returning client stays in
        // the lobby, where the explanation can be read.
        game.Until(IsInLobby);
        Assert.True(HasAdvice());
        game.Leave();
    }

    /// <summary>
    /// Bob's moves, his lost connection, his return and his departure must each produce news.
    /// TellsNews accepts only a text about Bob that hasn't been seen yet, so two events with the
    /// same wording would fail the test.
    /// </summary>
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
        List<string> told = [];
        // Every message stays visible for a few seconds.
        Time.Scale = 5;
        fights.Send(RelayClient.Moves(100, 5));
        TellsNews();
        relay.Do("cut Bob");
        TellsNews();
        using RelayClient back = new(relay.Port);
        back.Enter("Bob", BattleVersion.Current);
        TellsNews();
        // Many messages about an unstable connection don't delay later news.
        game.Run("for i = 1, 1000 do require('UI.News').tell('Here or there?', 2) end");
        back.Leave("Bob");
        TellsNews();
        game.Leave();

        void TellsNews()
        {
            string? line = null;
            // The condition also stores the text it finds, so after the wait the variable holds
            // the message that ended it.
            game.Until(() => (line = Texts().FirstOrDefault(text => text.Contains("Bob") && !told.Contains(text))) != null, $"there are more news about Bob than {string.Join(", ", told)}");
            told.Add(line!);
        }
    }

    [Fact]
    public void A_short_interruption_is_explained_to_the_player()
    {
        using RelayRun relay = new("--players 1");
        using GameRun game = new();
        game.Join(relay.Address);
        game.Until(static () => GameLogic.s_logicFrame > 0);
        // Two seconds of silence must bring up the notice, which has to disappear again without
        // any action by the player.
        relay.Do("mute Ann 2");
        game.Until(static () => Shows("Lost"));
        game.Until(static () => !Shows("Lost"));
        game.Leave();
    }

    [Fact]
    public void A_client_gives_up_on_a_relay_that_stops_sending_logic_frames()
    {
        using StuckRelay relay = new();
        using GameRun game = new();
        game.Run("require('FightLine').PATIENCE = 4");
        game.Join(relay.Address);
        // The relay is served inside the condition because nothing else would answer the client
        // while Until is waiting. Each check adds 0.05 to the clock, so 80 checks add 4.
        game.Until(() =>
        {
            relay.Serve();
            // Let the time pass faster than in reality.
            game.Backend.Clock += 0.05;
            return Shows("MainMenu");
        }, "the client returns to the menu");
        Assert.NotNull(Reason);
    }

    [Theory]
    [InlineData("1p-1a-1a-1a-1a-1a-1a", "6")]
    [InlineData("1a-1a", "")]
    [InlineData("1p-77a", "77")]
    public void The_menu_shows_why_a_battle_failed_to_load(string lineUp, string detail)
    {
        using GameRun game = new();
        // The main menu is closed first, so that the wait below ends only when the failed battle
        // has brought it back.
        game.Run($"require('UI.MainMenu').close() local Play = require('Play') Play.fight({{ match = 1, seed = 7, lineUp = '{lineUp}' }}, nil, Play.leave)");
        game.UntilMenu();
        Assert.Contains(detail, Reason);
        Assert.False(Shows("Loading"));
    }

    /// <summary>Lets Bob join the room, and waits until the game has loaded the battle.</summary>
    private static RelayClient JoinedByBob(GameRun game, RelayRun relay)
    {
        // Call this after the game has joined a relay for two players: Bob takes the last place,
        // which starts the battle. The caller has to dispose the returned client.
        RelayClient bob = new(relay.Port);
        bob.Enter("Bob", BattleVersion.Current);
        game.Until(static () => Shows("BattlePanel"));
        return bob;
    }

    /// <summary>
    /// The text is null when the lobby isn't shown, and the comparison with true turns that into
    /// false.
    /// </summary>
    private static bool IsInLobby() => Text("Waiting", "player1")?.Contains(StartOptions.playerName) == true;

    /// <summary>Whether the lobby explains a problem, or why the player is back there.</summary>
    private static bool HasAdvice() => Text("Waiting", "more") is { Length: > 0 };
}
