using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net;
using System.Net.Http;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

[Trait("Tests", "programs")]
public sealed class RelayTests
{
    public RelayTests() => ProtocolUtil.Init();

    [Fact]
    public void Whoever_comes_back_gets_each_frame_once_and_in_order()
    {
        using var relay = new RelayRun("--rate 200");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        FightInitData battle = bob.Hear<FightInitData>(1, 151);
        // Nobody learns what would let him into the place of another.
        Assert.Equal([("", "Ann", 1, 0), ("Bob", "Bob", 2, 0)], battle.players.Select(player => (player.playerId, player.name, player.roleIndex, player.groupIndex)));

        using RelayFriend annFights = RelayFriend.Fight(relay.Port, "Ann"), bobFights = RelayFriend.Fight(relay.Port, "Bob");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        bobFights.Say(3, 4, new LockstepInitedFightRequest());
        Assert.False(annFights.Hear<LockstepInitedFightResponse>(3, 4).start);
        annFights.Hear<LockstepStartFightPush>(3, 155);
        byte[] first = annFights.HearBytes();
        Assert.Equal("0000001271760000" + "0000000000000396" + "0800", Convert.ToHexString([.. first[..6], 0, 0, .. first[8..]]));

        // More than a frame takes, and in the order of the players, whoever was first.
        bobFights.Say(3, 1, RelayFriend.Moves(0, 0, 90));
        LockstepLockStepActionNotify uses = RelayFriend.Moves(0, 0, [.. Enumerable.Range(0, 20)]);
        uses.actions.ForEach(static action => action.type = ActionType.Skill1Use);
        annFights.Say(3, 1, uses);
        List<FightPlayerAction> acts = [];
        while (acts.Count < 2) acts.AddRange(bobFights.Hear<LockstepLockStepUpdatePush>(3, 150).playerActions);
        Assert.Equal(16, acts.Single(act => act.roleIndex == 1).actions.Count);
        Assert.Equal(90, acts.Single(act => act.roleIndex == 2).actions.Single().@params.Single());

        relay.Do("cut Bob");
        while (annFights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 700) { }
        using RelayFriend back = RelayFriend.Fight(relay.Port, "Bob");
        List<int> steps = [];
        for (bool isFinished = false; !isFinished;)
        {
            back.Say(3, 2, new LockstepGetLockStepNotify { nextStep = steps.Count });
            LockstepSendLockStepPush batch = back.Hear<LockstepSendLockStepPush>(3, 151);
            Assert.InRange(batch.datas.Count, 1, 300);
            steps.AddRange(batch.datas.Select(frame => frame.step));
            isFinished = batch.finish;
        }
        for (int i = 0; i < 50; i++) steps.Add(back.Hear<LockstepLockStepUpdatePush>(3, 150).step);
        Assert.Equal(Enumerable.Range(0, steps.Count), steps);
        Assert.True(steps.Count > 750);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    // A modified client gains nothing by sending more.
    [InlineData(20, 3)]
    public void An_extra_movement_fills_the_next_logic_frame_without_one(int together, int frames)
    {
        using var relay = new RelayRun("--players 1 --rate 4");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), fights = RelayFriend.Fight(relay.Port, "Ann");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        fights.Say(3, 1, RelayFriend.Moves(0, 0, [.. Enumerable.Range(0, together)]));
        List<int> headings = [];
        for (bool runs = true; runs;)
        {
            LockstepLockStepUpdatePush frame = fights.Hear<LockstepLockStepUpdatePush>(3, 150);
            headings.AddRange(frame.playerActions.Select(static player => Assert.Single(player.actions).@params[0]));
            if (headings.Count == 1 && frame.playerActions.Count > 0) fights.Say(3, 1, RelayFriend.Moves(0, 0, 90));
            runs = headings.LastOrDefault() != 90 || frame.playerActions.Count > 0;
        }
        Assert.Equal((together - 1, 90, frames), (headings[0], headings[^1], headings.Count));
    }

    [Fact]
    public void Whoever_comes_back_hears_what_has_become_of_the_others_meanwhile()
    {
        using var relay = new RelayRun();
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        ann.Hear<FightInitData>(1, 151);
        // Told over a line that breaks before it arrives.
        using RelayFriend broken = RelayFriend.Fight(relay.Port, "Ann");
        bob.Leave("Bob");
        while (broken.Hear<RoomInitData>(1, 150).players[1].state != PlayerState.LEFT) { }
        using RelayFriend back = RelayFriend.Fight(relay.Port, "Ann");
        // At once: after ten seconds of silence she would be told that she is lost herself.
        Assert.Equal([PlayerState.HERE, PlayerState.LEFT], back.Hear<RoomInitData>(1, 150).players.Select(static player => player.state));
    }

    [Fact]
    public void Whoever_comes_during_a_battle_waits_for_the_next()
    {
        using var relay = new RelayRun();
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        ann.Hear<FightInitData>(1, 151);
        // Ann has seen the end, Bob hasn't yet.
        ann.Leave("Ann");
        using RelayFriend again = RelayFriend.Join(relay.Port, "Ann"), cid = RelayFriend.Join(relay.Port, "Cid");
        cid.Say(1, 1, new TeamPlayerInfo { playerId = "Cid", playerName = "Cid", roleId = 3 });
        RoomInitData room = cid.Hear<RoomInitData>(1, 1);
        Assert.Equal((MatchStep.START, "Ann Cid"), (room.step, string.Join(' ', room.players.Select(player => player.name))));

        bob.Leave("Bob");
        // Whoever comes back to a battle that is over hears it.
        using var late = new RelayFriend(relay.Port);
        late.Say(3, 3, new LockstepNetConnectRequest { playerId = "Bob", conv = 10002 });
        Assert.False(late.Hear<LockstepNetConnectResponse>(3, 3).succ);
        FightInitData next = again.Hear<FightInitData>(1, 151);
        Assert.Equal([("Ann", 2, 1), ("Cid", 3, 2)], next.players.Select(player => (player.name, player.roleType, player.roleIndex)));
    }

    [Fact]
    public void Whoever_is_missing_holds_up_neither_the_room_nor_the_next_battle()
    {
        using var relay = new RelayRun();
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        ann.Hear<FightInitData>(1, 151);
        ann.Leave("Ann");
        // Bob's machine sleeps: his connection stays, and he says nothing more.
        using RelayFriend again = RelayFriend.Join(relay.Port, "Ann");
        for (RoomInitData room = again.Enter("Ann"); room.step == MatchStep.START; room = again.Enter("Ann")) Thread.Sleep(500);

        using RelayFriend cid = RelayFriend.Join(relay.Port, "Cid");
        again.Hear<FightInitData>(1, 151);
        relay.Do("cut Cid");
        FightPlayer missing = again.Hear<RoomInitData>(1, 150).players[1];
        while (missing.state == PlayerState.HERE) missing = again.Hear<RoomInitData>(1, 150).players[1];
        Assert.Equal(("Cid", PlayerState.LOST), (missing.name, missing.state));
    }

    [Fact]
    public void Only_players_of_the_same_game_get_a_place_and_those_who_are_gone_make_room()
    {
        using var relay = new RelayRun();
        using RelayFriend ann = new(relay.Port), bob = new(relay.Port), cid = new(relay.Port);
        ann.Enter("Ann", version: 5);
        RoomInitData refused = bob.Enter("Bob", version: 6);
        Assert.Equal((RoomRefusal.OTHER_VERSION, 0), (refused.refusal, refused.players.Count));
        relay.Do("cut Ann");
        relay.Line("> cut Ann");
        bob.Enter("Bob", version: 6);
        cid.Enter("Cid", version: 6);
        Assert.Equal(["Bob", "Cid"], cid.Hear<FightInitData>(1, 151).players.Select(player => player.name));
    }

    [Fact]
    public void The_newest_window_of_a_player_holds_and_an_older_one_hears_it()
    {
        using var relay = new RelayRun();
        using RelayFriend old = new(relay.Port), ann = new(relay.Port), again = new(relay.Port);
        old.Enter("Ann", joinTime: 1);
        ann.Enter("Ann", joinTime: 2);
        Hears(old);
        // What it says before it has heard that changes nothing.
        Assert.Equal(RoomRefusal.REPLACED, old.Enter("Ann", joinTime: 1).refusal);
        old.Leave("Ann");
        Assert.Equal(["Ann"], ann.Enter("Ann", joinTime: 2).players.Select(static player => player.name));

        using RelayFriend bob = RelayFriend.Join(relay.Port, "Bob"), oldFights = new(relay.Port), fights = new(relay.Port);
        ann.Hear<FightInitData>(1, 151);
        oldFights.Say(3, 3, new LockstepNetConnectRequest { playerId = "Ann", joinTime = 1 });
        Hears(oldFights);
        fights.Say(3, 3, new LockstepNetConnectRequest { playerId = "Ann", joinTime = 2 });
        Assert.True(fights.Hear<LockstepNetConnectResponse>(3, 3).succ);
        again.Enter("Ann", joinTime: 3);
        again.Hear<FightInitData>(1, 151);
        Hears(ann);
        Hears(fights);

        static void Hears(RelayFriend window)
        {
            while (window.Hear<RoomInitData>(1, 150).refusal != RoomRefusal.REPLACED) { }
        }
    }

    [Fact]
    public void Whoever_comes_from_elsewhere_to_an_open_relay_must_know_the_word_that_it_made_up()
    {
        // Between two addresses of which only one is this machine's own loop, it looks as if it came from elsewhere.
        IPAddress? elsewhere = NetworkInterface.GetAllNetworkInterfaces().SelectMany(static network => network.GetIPProperties().UnicastAddresses)
            .Select(static own => own.Address).FirstOrDefault(static own => own.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own));
        Assert.SkipWhen(elsewhere == null, "This machine is in no network.");
        using var relay = new RelayRun("--open --players 3");
        string word = relay.Line("Friends type: ").Split(" --password ")[1];
        using RelayFriend ann = new(relay.Port), bob = new(relay.Port, elsewhere.ToString());
        // In an empty room he would else decide which version all must have.
        Assert.Equal(RoomRefusal.PASSWORD, bob.Enter("Bob", version: 6).refusal);
        Assert.Single(ann.Enter("Ann").players);
        Assert.Equal(["Ann", "Bob"], bob.Enter("Bob", password: word).players.Select(static player => player.name));
    }

    [Fact]
    public void Nobody_takes_more_than_a_place_of_his_own()
    {
        using var relay = new RelayRun("--players 4 --wait 600");
        // Whoever sends a datagram may have forged his address, and with it that of a friend.
        using var socket = new UdpClient("127.0.0.1", relay.Port);
        socket.Send(RelayFriend.Datagram(10001, 0, RelayFriend.Bytes(1, 1, new TeamPlayerInfo { playerId = "Eve", playerName = "Eve" })));
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = new(relay.Port);
        // One connection is one player.
        ann.Say(1, 1, new TeamPlayerInfo { playerId = "Ann's other", playerName = "Another" });
        Assert.Equal(["Ann", "Bob"], bob.Enter("Bob").players.Select(static player => player.name));
    }

    [Fact]
    public void A_password_cannot_be_found_by_trying()
    {
        using var relay = new RelayRun("--players 3 --password Sesame");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann", password: "Sesame"), bob = new(relay.Port);
        foreach (string word in (string[])[.. Enumerable.Range(0, 20).Select(static i => $"Word {i}"), "Sesame"])
        {
            using RelayFriend eve = new(relay.Port, "127.0.0.3");
            Assert.Equal(RoomRefusal.PASSWORD, eve.Enter("Eve", password: word).refusal);
        }
        Assert.Equal(2, bob.Enter("Bob", password: "Sesame").players.Count);
    }

    [Fact]
    public async Task Clients_that_disagree_are_told_and_may_leave_their_replays()
    {
        using var relay = new RelayRun("--rate 1000");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        using RelayFriend annFights = RelayFriend.Fight(relay.Port, "Ann"), bobFights = RelayFriend.Fight(relay.Port, "Bob");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        bobFights.Say(3, 4, new LockstepInitedFightRequest());
        while (annFights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 210) { }

        annFights.Say(3, 1, RelayFriend.Moves(100, 5));
        bobFights.Say(3, 1, RelayFriend.Moves(100, 5));
        annFights.Say(3, 1, RelayFriend.Moves(200, 6));
        bobFights.Say(3, 1, RelayFriend.Moves(200, 0));
        FightInconsistentInfo differ = annFights.Hear<FightInconsistentInfo>(1, 152);
        Assert.Equal([1, 2], differ.roleIndexes);
        string told = relay.Line("frame 199 differs");
        Assert.Contains("Ann 6", told);
        Assert.Contains("Bob 0", told);
        // Whoever says something else each time is heard once.
        for (int i = 10; i < 200; i++) annFights.Say(3, 1, RelayFriend.Moves(200, i));

        using var http = new HttpClient();
        // Each may leave one, and nobody else any.
        foreach ((string place, HttpStatusCode expected) in new[] { ("replay", HttpStatusCode.Forbidden), (differ.replay, HttpStatusCode.Created), (differ.replay, HttpStatusCode.Forbidden) })
        {
            using HttpResponseMessage answer = await http.PutAsync(new Uri($"http://127.0.0.1:{relay.Port}/{place}"), new ByteArrayContent([1, 2, 3]), TestContext.Current.CancellationToken);
            Assert.Equal(expected, answer.StatusCode);
        }
        Assert.Equal([1, 2, 3], await File.ReadAllBytesAsync(Directory.GetFiles(relay.Uploads).Single(), TestContext.Current.CancellationToken));
        Assert.Equal("2 frames compared, 1 with different hashes", relay.Quit());
        Assert.InRange(relay.Said.Lines, 1, 10);
    }

    [Fact]
    public void Nobody_in_a_battle_can_send_the_others_more_than_a_game_does()
    {
        using var relay = new RelayRun("--players 2 --rate 100");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob");
        using RelayFriend annFights = RelayFriend.Fight(relay.Port, "Ann"), bobFights = RelayFriend.Fight(relay.Port, "Bob");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        bobFights.Say(3, 4, new LockstepInitedFightRequest());
        while (annFights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 50) { }

        LockstepLockStepActionNotify notify = RelayFriend.Moves(0, 0, 90);
        // A field that no version has, with 10,000 bytes.
        notify.actions[0].Unknown = [0xFA, 0x7F, 0x90, 0x4E, .. new byte[10_000]];
        bobFights.Say(3, 1, notify);
        LockstepLockStepUpdatePush frame = annFights.Hear<LockstepLockStepUpdatePush>(3, 150);
        while (frame.playerActions.Count == 0) frame = annFights.Hear<LockstepLockStepUpdatePush>(3, 150);
        Assert.Equal(90, frame.playerActions[0].actions.Single().@params.Single());
        Assert.Null(frame.playerActions[0].actions[0].Unknown);

        // Whoever asks a thousand times for the frames that he has missed gets them once, or a few times.
        byte[] asks = RelayFriend.Bytes(3, 2, new LockstepGetLockStepNotify());
        bobFights.Send([.. Enumerable.Repeat(asks, 1000).SelectMany(static bytes => bytes)]);
        int answers = 0, newest = frame.step;
        for (int step = 0; step < newest + 50;)
        {
            byte[] packet = bobFights.HearBytes();
            if (packet[14] != 3) continue;
            if (packet[15] == 151) answers++;
            if (packet[15] == 150) step = ProtocolUtil.Deserialize<LockstepLockStepUpdatePush>(packet[16..], packet.Length - 16, 150)!.step;
        }
        Assert.InRange(answers, 1, 30);
    }

    [Fact]
    public void Friends_get_in_however_many_strangers_keep_silent()
    {
        using var relay = new RelayRun();
        // His line is slow: he comes before them, and his first word arrives behind them.
        using var bob = new RelayFriend(relay.Port);
        RelayFriend[] strangers = [.. Enumerable.Range(0, 1000).Select(i => new RelayFriend(relay.Port, $"127.0.{i % 4 + 1}.{i / 4 + 1}"))];
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann");
        bob.Enter("Bob");
        ann.Hear<FightInitData>(1, 151);
        RelayFriend.Fight(relay.Port, "Ann").Dispose();
        Array.ForEach(strangers, static stranger => stranger.Dispose());
    }

    [Fact]
    public void A_relay_in_the_background_of_a_terminal_goes_on_when_that_is_closed_and_takes_commands_once_it_is_in_front()
    {
        using var relay = new RelayRun("--players 1", isInBackground: true);
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann");
        ann.Hear<FightInitData>(1, 151);
        using RelayFriend fights = RelayFriend.Fight(relay.Port, "Ann");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        relay.Do("");
        while (fights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 20) { }
        relay.Do("");
        relay.Do("loss 5");
        relay.Line("> loss 5");
        Assert.Equal("0 frames compared, no hashes", relay.Quit());
    }

    [Fact]
    public void Nobody_silences_a_friend_by_forging_his_address()
    {
        const int Conversation = 1_234_567_890;
        KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--rate 100");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), bob = RelayFriend.Join(relay.Port, "Bob"), annFights = RelayFriend.Fight(relay.Port, "Ann");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        using var bobFights = new UdpClient("127.0.0.1", relay.Port);
        bobFights.Send(RelayFriend.Datagram(Conversation, 0, RelayFriend.Bytes(3, 3, new LockstepNetConnectRequest { playerId = "Bob", conv = Conversation })));
        bobFights.Send(RelayFriend.Datagram(Conversation, 1, RelayFriend.Bytes(3, 4, new LockstepInitedFightRequest())));
        // It claims that 200 more pieces of its message follow. So does one behind a part that has nothing wrong.
        byte[] forged = RelayFriend.Datagram(Conversation, 2, [1, 2, 3]);
        forged[5] = 200;
        bobFights.Send(forged);
        bobFights.Send([.. RelayFriend.Datagram(Conversation, 0, []), .. forged]);
        bobFights.Send(RelayFriend.Datagram(Conversation, 2, RelayFriend.Bytes(3, 1, RelayFriend.Moves(0, 0, 90))));
        LockstepLockStepUpdatePush frame;
        do frame = annFights.Hear<LockstepLockStepUpdatePush>(3, 150);
        while (frame.playerActions.Count == 0 && frame.step < 500);
        Assert.Equal(2, Assert.Single(frame.playerActions).roleIndex);
    }

    [Fact]
    public void A_player_cannot_open_KCP_sessions_without_end()
    {
        KcpPeer.SkipWithoutKcp();
        const int Connects = 3, DoesNothing = 9;
        using var relay = new RelayRun("--players 1");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann");
        ann.Hear<FightInitData>(1, 151);
        using var socket = new UdpClient("127.0.0.1", relay.Port);
        uint sessions = 0;
        // A client instance that Ann started earlier can't keep her newest one from connecting.
        for (int i = 0; i < 200; i++) Open(DoesNothing, joinTime: -1);
        uint newest = Open(Connects, joinTime: 0);
        for (int i = 0; i < 200; i++) Open(DoesNothing, joinTime: 0);

        // Every session that was opened and not closed again acknowledges its first datagram.
        HashSet<uint> open = [];
        var datagram = new byte[2000];
        while (socket.Client.Poll(1_000_000, SelectMode.SelectRead) && socket.Client.Receive(datagram) > 0) open.Add(BitConverter.ToUInt32(datagram));
        Assert.Contains(newest, open);
        Assert.InRange(open.Count, 1, 30);

        uint Open(byte subID, long joinTime)
        {
            socket.Send(RelayFriend.Datagram(++sessions, 0, RelayFriend.Bytes(3, subID, new LockstepNetConnectRequest { playerId = "Ann", joinTime = joinTime })));
            return sessions;
        }
    }

    [Fact]
    public void A_source_that_never_answers_gets_little_over_UDP()
    {
        KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--players 1 --rate 200");
        using RelayFriend ann = RelayFriend.Join(relay.Port, "Ann"), fights = RelayFriend.Fight(relay.Port, "Ann");
        fights.Say(3, 4, new LockstepInitedFightRequest());
        while (fights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 300) { }

        using var socket = new UdpClient("127.0.0.1", relay.Port);
        byte[] who = RelayFriend.Datagram(10001, 0, RelayFriend.Bytes(3, 3, new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }));
        byte[] asks = RelayFriend.Datagram(10001, 1, RelayFriend.Bytes(3, 2, new LockstepGetLockStepNotify()));
        // It claims to have got everything so far, which needs no answer to be known.
        asks[16] = 1;
        socket.Send(who);
        socket.Send(asks);
        int heard = 0;
        while (socket.Client.Poll(1_000_000, SelectMode.SelectRead)) heard += socket.Client.Receive(new byte[2000]);
        Assert.InRange(heard, 1, 3 * (who.Length + asks.Length));
    }

    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 25)]
    public void Thousands_of_altered_packets_do_the_relay_no_harm(bool isUdp, int thousands)
    {
        if (isUdp) KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--players 1");
        var rubbish = new RelayRubbish(relay.Port);
        // What the first ones bring along for good doesn't count.
        for (int i = 0; i < 5; i++) rubbish.Send(1000, isUdp);
        long before = relay.Memory.Held;
        for (int i = 0; i < thousands; i++) rubbish.Send(1000, isUdp);
        Assert.InRange(relay.Memory.Held - before, long.MinValue, 3_000_000);
        // It still answers. Somebody whom an altered packet has named may hold the only place.
        RelayRubbish.Persist(() => RelayFriend.Join(relay.Port, "Ann")).Dispose();
    }
}
