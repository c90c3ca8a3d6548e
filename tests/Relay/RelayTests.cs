/*
 * Runs the relay as a separate process in each test and plays its clients over loopback, checking
 * what reaches their sockets or the relay's console. A battle needs a fixed order of calls: enough
 * players join on room connections, the relay sends FightInitData, each player opens a second
 * connection with Fight, and LockstepInitedFightRequest then lets logic frames flow. Receive
 * throws away everything before the message it waits for, so the order in which a test reads one
 * connection matters. Tests share no relay: the options given to RelayRun set the number of
 * players and the frame rate, and the time limits in the assertions follow from that rate.
 */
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
    /// <summary>
    /// xUnit creates a new instance for each test case, so this runs before the test serializes its
    /// first message.
    /// </summary>
    public RelayTests() => ProtocolUtil.Init();

    /// <summary>
    /// Bob loses his connection, misses some 700 frames, fetches them in batches and must then go
    /// over to live frames without a gap.
    /// </summary>
    [Fact]
    public void A_reconnecting_player_gets_each_logic_frame_once_and_in_order()
    {
        using var relay = new RelayRun("--rate 1000");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        // Bob's join fills the room, so the relay sends this without a further request. It is read
        // on Bob's connection, which is why his own id is filled in and Ann's is empty.
        FightInitData battle = bob.Receive<FightInitData>();
        // Other players' ids are secret: anyone who knows an id could take over that player's slot.
        Assert.Equal([("", "Ann", 1, 0), ("Bob", "Bob", 2, 0)], battle.players.Select(player => (player.playerId, player.name, player.roleIndex, player.groupIndex)));

        using RelayClient annFights = RelayClient.Fight(relay.Port, "Ann"), bobFights = RelayClient.Fight(relay.Port, "Bob");
        annFights.Send(new LockstepInitedFightRequest());
        bobFights.Send(new LockstepInitedFightRequest());
        // The response doesn't announce the start. That is the job of the separate push, which is
        // read next.
        Assert.False(annFights.Receive<LockstepInitedFightResponse>().start);
        annFights.Receive<LockstepStartFightPush>();
        // Read raw, because Receive would decode the packet and hide its header.
        byte[] first = annFights.ReceivePacket();
        // Pins the wire format of the first frame. The length 0x12 is 18 bytes and counts its own
        // four: 16 bytes of header and two of body. Bytes 14 and 15 hold the main id 03 and the
        // sub id 96, and the body 08 00 is protobuf's field 1 with the value 0. Bytes 6 and 7 are
        // overwritten with zeros, so their content isn't checked.
        Assert.Equal("0000001271760000" + "0000000000000396" + "0800", Convert.ToHexString([.. first[..6], 0, 0, .. first[8..]]));

        // The relay drops a player's actions beyond the limit of 16 per logic frame.
        bobFights.Send(RelayClient.Moves(0, 0, 90));
        // Movements that arrive together are merged, as the next test shows, so these 20 actions
        // are turned into skill uses to reach the limit of 16.
        LockstepLockStepActionNotify uses = RelayClient.Moves(0, 0, [.. Enumerable.Range(0, 20)]);
        uses.actions.ForEach(static action => action.type = ActionType.Skill1Use);
        annFights.Send(uses);
        // The two players' actions may come in one frame or in two, in either order, so they are
        // collected first and then told apart by role index. Single also fails if one player's
        // actions were spread over several entries.
        List<FightPlayerAction> acts = [];
        while (acts.Count < 2) acts.AddRange(bobFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.playerActions.Count > 0).playerActions);
        Assert.Equal(16, acts.Single(act => act.roleIndex == 1).actions.Count);
        Assert.Equal(90, acts.Single(act => act.roleIndex == 2).actions.Single().@params.Single());

        relay.Do("cut Bob");
        // Ann's connection serves as the clock while Bob is away. At 1000 frames per second this
        // takes under a second, and 700 missed frames need at least three batches of at most 300.
        annFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.step >= 700);
        using RelayClient back = RelayClient.Fight(relay.Port, "Bob");
        List<int> steps = [];
        // Steps start at 0 and have no gaps, so the number of steps collected is also the next one
        // to ask for: after 0 to 299 the request says 300. Live frames that arrive before a batch
        // are discarded by Receive, so the relay has to hold them back until the last batch is
        // out, or the final comparison finds a gap.
        for (bool isFinished = false; !isFinished;)
        {
            Assert.True(steps.Count < 10_000, "Bob never gets all missed frames.");
            back.Send(new LockstepGetLockStepNotify { nextStep = steps.Count });
            LockstepSendLockStepPush batch = back.Receive<LockstepSendLockStepPush>();
            // An empty batch would bring no progress, and the loop would ask for the same step
            // again.
            Assert.InRange(batch.datas.Count, 1, 300);
            steps.AddRange(batch.datas.Select(frame => frame.step));
            isFinished = batch.finish;
        }
        // The first live frame must follow directly on the last one of the final batch.
        for (int i = 0; i < 50; i++) steps.Add(back.Receive<LockstepLockStepUpdatePush>().step);
        // Comparing with the plain range finds gaps, duplicates and wrong order at once.
        Assert.Equal(Enumerable.Range(0, steps.Count), steps);
        // Ann had seen step 700, so Bob missed at least the 701 frames from 0 to 700. With 50 live
        // ones that makes 751.
        Assert.True(steps.Count > 750);
    }

    /// <summary>
    /// The headings sent are 0, 1, 2 and so on, and 90 follows once the first has been applied. One
    /// movement gives the frames 0 and 90. Twenty give 19, one more, and 90: the newest heading
    /// counts first, and a single extra frame remains of the other 19.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    // Sending 20 movements at once has no more effect than sending two, so a modified client gains nothing.
    [InlineData(20, 3)]
    public void Movements_that_arrive_together_are_applied_in_at_most_two_logic_frames(int movements, int frames)
    {
        // Four frames per second leave about 250 ms to answer a frame before the next one is made,
        // so the turn to 90 doesn't come a frame late and spoil the count.
        using var relay = new RelayRun("--players 1 --rate 4");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), fights = RelayClient.Fight(relay.Port, "Ann");
        fights.Send(new LockstepInitedFightRequest());
        fights.Send(RelayClient.Moves(0, 0, [.. Enumerable.Range(0, movements)]));
        List<int> headings = [];
        // Ends at the first frame without actions after the heading 90, which means that the role
        // has turned and then stopped. While the list is empty, LastOrDefault returns 0, so the
        // loop also waits for the first movement.
        for (bool runs = true; runs;)
        {
            LockstepLockStepUpdatePush frame = fights.Receive<LockstepLockStepUpdatePush>();
            // Forty frames are about ten seconds at this rate.
            Assert.True(frame.step < 40, $"The role still runs or never turned: {string.Join(' ', headings)}");
            // A player listed in a frame must have exactly one action there, however many were
            // sent together.
            headings.AddRange(frame.playerActions.Select(static player => Assert.Single(player.actions).@params[0]));
            // Frames without actions leave the count at 1, so without the second condition each of
            // them would send the turn again.
            if (headings.Count == 1 && frame.playerActions.Count > 0) fights.Send(RelayClient.Moves(0, 0, 90));
            runs = headings.LastOrDefault() != 90 || frame.playerActions.Count > 0;
        }
        // The heading in the middle, if there is one, isn't checked, only that it takes up one
        // frame.
        Assert.Equal((movements - 1, 90, frames), (headings[0], headings[^1], headings.Count));
    }

    [Fact]
    public void A_reconnecting_player_learns_who_left_meanwhile()
    {
        using var relay = new RelayRun();
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        // The battle must have started, or Bob's leaving would just change the room before it.
        ann.Receive<FightInitData>();
        // The relay can't know whether Ann gets the update about Bob before her connection breaks, so it must send the update again on her
        // next connection.
        using RelayClient broken = RelayClient.Fight(relay.Port, "Ann");
        bob.Leave("Bob");
        // Bob joined second, so he is at index 1. Once this has arrived, the relay has sent the
        // update on one connection, and what comes on the next one is a repetition.
        broken.Receive<RoomInitData>(static room => room.players[1].state == PlayerState.LEFT);
        using RelayClient back = RelayClient.Fight(relay.Port, "Ann");
        // The relay must have sent this at once: after ten seconds without data from Ann, it would list her as LOST.
        Assert.Equal([PlayerState.HERE, PlayerState.LEFT], back.Receive<RoomInitData>().players.Select(static player => player.state));
    }

    [Fact]
    public void A_player_who_joins_during_a_battle_waits_for_the_next()
    {
        using var relay = new RelayRun();
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        ann.Receive<FightInitData>();
        // Ann has finished the battle, Bob hasn't yet.
        ann.Leave("Ann");
        using RelayClient again = RelayClient.Join(relay.Port, "Ann"), cid = RelayClient.Join(relay.Port, "Cid");
        // Repeats Cid's join with another role: Join sent role 2, and the next battle must use 3.
        cid.Send(new TeamPlayerInfo { playerId = "Cid", playerName = "Cid", roleId = 3 });
        // The sub id picks the answer to Cid's own request. By default Receive would wait for the
        // CHANGED message.
        RoomInitData room = cid.Receive<RoomInitData>(RoomSubCommand.JOIN);
        // START means that the old battle is still running, while the list already shows the
        // players of the next one.
        Assert.Equal((MatchStep.START, "Ann Cid"), (room.step, string.Join(' ', room.players.Select(player => player.name))));

        bob.Leave("Bob");
        // Bob's client reconnects, and learns that its battle has ended.
        using var late = new RelayClient(relay.Port);
        // Sent by hand, because Fight reads the response itself and doesn't return it, and here
        // its content matters.
        late.Send(new LockstepNetConnectRequest { playerId = "Bob", conv = 10002 });
        Assert.False(late.Receive<LockstepNetConnectResponse>().succ);
        FightInitData next = again.Receive<FightInitData>();
        // Role indexes are given anew for this battle, in the order of joining. The role types are
        // the roleId values from the join requests.
        Assert.Equal([("Ann", 2, 1), ("Cid", 3, 2)], next.players.Select(player => (player.name, player.roleType, player.roleIndex)));
    }

    [Fact]
    public void A_disconnected_player_does_not_prevent_the_next_battle()
    {
        using var relay = new RelayRun();
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        ann.Receive<FightInitData>();
        ann.Leave("Ann");
        // Bob's connection is open but silent, as if his computer were asleep. Wait until the relay ends the battle without him.
        using RelayClient again = RelayClient.Join(relay.Port, "Ann");
        // The answer to each repeated join request carries the room's current step, so this sees
        // the moment when the old battle is over.
        Patience.Until(() => again.Enter("Ann").step != MatchStep.START, static () => Thread.Sleep(100));

        using RelayClient cid = RelayClient.Join(relay.Port, "Cid");
        again.Receive<FightInitData>();
        relay.Do("cut Cid");
        // Accepts any state but HERE, so that a wrong one such as LEFT shows up in the next
        // assertion and not as a timeout.
        FightPlayer missing = again.Receive<RoomInitData>(static room => room.players[1].state != PlayerState.HERE).players[1];
        Assert.Equal(("Cid", PlayerState.LOST), (missing.name, missing.state));
    }

    /// <summary>A debugger stops a client like this.</summary>
    [Fact]
    public void A_battle_pauses_while_its_only_client_does_not_respond()
    {
        using var relay = new RelayRun("--players 1 --rate 100");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), fights = RelayClient.Fight(relay.Port, "Ann");
        fights.Send(new LockstepInitedFightRequest());
        // The battle must be running before the silence begins.
        fights.Receive<LockstepLockStepUpdatePush>();
        // At 100 frames per second, 13 seconds would bring the battle to about step 1300. With a
        // pause after ten seconds it stays near 1000, and the range from 900 to 1200 tells the two
        // apart.
        Thread.Sleep(13_000);
        fights.Send(RelayClient.Moves(0, 0, 90));
        // The relay notices after ten seconds.
        Assert.InRange(fights.Receive<LockstepLockStepUpdatePush>(static frame => frame.playerActions.Count > 0).step, 900, 1200);
    }

    [Fact]
    public void A_battle_continues_where_it_stopped_after_the_relay_was_frozen()
    {
        using var relay = new RelayRun("--players 1 --rate 100");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), fights = RelayClient.Fight(relay.Port, "Ann");
        fights.Send(new LockstepInitedFightRequest());
        // The last step seen before the freeze, from which the progress is measured.
        int step = fights.Receive<LockstepLockStepUpdatePush>().step;
        relay.Freeze(4);
        // Freeze returns after the relay has been resumed. If the relay made up for the four lost
        // seconds, this pause would let it get some 400 frames ahead before the movement arrives,
        // beyond the 300 allowed below.
        Thread.Sleep(200);
        fights.Send(RelayClient.Moves(0, 0, 90));
        Assert.InRange(fights.Receive<LockstepLockStepUpdatePush>(static frame => frame.playerActions.Count > 0).step, step, step + 300);
    }

    [Fact]
    public void Only_players_with_the_same_game_version_can_join_a_room()
    {
        using var relay = new RelayRun();
        using RelayClient ann = new(relay.Port), bob = new(relay.Port), cid = new(relay.Port);
        // Ann is the first in the room, so her version is the one that others must have.
        ann.Enter("Ann", version: 5);
        RoomInitData refused = bob.Enter("Bob", version: 6);
        Assert.Equal((RoomRefusal.OTHER_VERSION, 0), (refused.refusal, refused.players.Count));
        // Ann may be the one with the old version.
        ann.Receive<RoomInitData>(static room => room.refusedPlayer == "Bob");
        relay.Line("Bob couldn't join: Ann has a different version");
        relay.Do("cut Ann");
        // Waits for the echo of the command, so that Bob's next request isn't handled while Ann
        // still holds the room to version 5.
        relay.Line("> cut Ann");
        // Bob uses the connection on which he was refused, so a refusal must not close it.
        bob.Enter("Bob", version: 6);
        cid.Enter("Cid", version: 6);
        Assert.Equal(["Bob", "Cid"], cid.Receive<FightInitData>().players.Select(player => player.name));
    }

    [Fact]
    public void The_newest_client_instance_of_a_player_replaces_the_older_ones()
    {
        using var relay = new RelayRun();
        using RelayClient old = new(relay.Port), ann = new(relay.Port), again = new(relay.Port);
        // A higher joinTime marks a newer instance of the same player.
        old.Enter("Ann", joinTime: 1);
        ann.Enter("Ann", joinTime: 2);
        ExpectReplaced(old);
        // The old instance may not know yet that it was replaced. Its requests must have no effect.
        Assert.Equal(RoomRefusal.REPLACED, old.Enter("Ann", joinTime: 1).refusal);
        // Leave sends no joinTime, so it counts as 0, which is older than Ann's 2. If it took
        // effect, she would be missing from the list below.
        old.Leave("Ann");
        Assert.Equal(["Ann"], ann.Enter("Ann", joinTime: 2).players.Select(static player => player.name));

        using RelayClient bob = RelayClient.Join(relay.Port, "Bob"), oldFights = new(relay.Port), fights = new(relay.Port);
        ann.Receive<FightInitData>();
        // The same rule holds for battle connections, although this one is the first that Ann
        // opens.
        oldFights.Send(new LockstepNetConnectRequest { playerId = "Ann", joinTime = 1 });
        ExpectReplaced(oldFights);
        fights.Send(new LockstepNetConnectRequest { playerId = "Ann", joinTime = 2 });
        Assert.True(fights.Receive<LockstepNetConnectResponse>().succ);
        // A newer instance may take over in mid-battle. It gets the battle's data again, and both
        // connections of the instance before it are told.
        again.Enter("Ann", joinTime: 3);
        again.Receive<FightInitData>();
        ExpectReplaced(ann);
        ExpectReplaced(fights);

        // Works for room and battle connections alike, because the relay sends this message on
        // both. Without it, Receive runs into its timeout.
        static void ExpectReplaced(RelayClient instance) => instance.Receive<RoomInitData>(static room => room.refusal == RoomRefusal.REPLACED);
    }

    [Fact]
    public void Players_on_other_machines_need_the_generated_password_of_an_open_relay()
    {
        // A connection to 127.0.0.1 from this machine's network address looks as if it came from another machine.
        IPAddress? elsewhere = NetworkInterface.GetAllNetworkInterfaces().SelectMany(static network => network.GetIPProperties().UnicastAddresses)
            .Select(static own => own.Address).FirstOrDefault(static own => own.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own));
        Assert.SkipWhen(elsewhere == null, "This machine has no network.");
        using var relay = new RelayRun("--open --players 3");
        // What follows the option's name in the printed command line is the password.
        string word = relay.Line("Friends join with: ").Split(" --password ")[1];
        using RelayClient ann = new(relay.Port), bob = new(relay.Port, elsewhere.ToString());
        // The first player in the room determines the version for everyone. Bob can't do that without the password.
        Assert.Equal(RoomRefusal.PASSWORD, bob.Enter("Bob", version: 6).refusal);
        Assert.Single(ann.Enter("Ann").players);
        Assert.Equal(["Ann", "Bob"], bob.Enter("Bob", password: word).players.Select(static player => player.name));
    }

    [Fact]
    public void A_connection_can_take_only_one_slot_in_the_room()
    {
        // Four slots would hold Eve, Ann, Ann's second player and Bob together, so a wrongly
        // accepted one would show up in the list and not be turned away by a full room.
        using var relay = new RelayRun("--players 4 --wait 600");
        // The relay ignores join requests over UDP, because their source address may be spoofed.
        using var socket = new UdpClient("127.0.0.1", relay.Port);
        socket.Send(RelayClient.Datagram(10001, 0, RelayClient.Bytes(new TeamPlayerInfo { playerId = "Eve", playerName = "Eve" })));
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = new(relay.Port);
        // The relay also ignores a second player on the same connection.
        ann.Send(new TeamPlayerInfo { playerId = "Ann's other", playerName = "Another" });
        Assert.Equal(["Ann", "Bob"], bob.Enter("Bob").players.Select(static player => player.name));
    }

    [Fact]
    public void Password_guesses_are_rate_limited()
    {
        using var relay = new RelayRun("--players 3 --password Sesame");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann", password: "Sesame"), bob = new(relay.Port);
        // After 20 wrong words even the right one is refused, with the same answer, so a guesser
        // can't tell that it was right.
        foreach (string word in (string[])[.. Enumerable.Range(0, 20).Select(static i => $"Word {i}"), "Sesame"])
        {
            using RelayClient eve = new(relay.Port, "127.0.0.3");
            Assert.Equal(RoomRefusal.PASSWORD, eve.Enter("Eve", password: word).refusal);
        }
        Assert.Equal(2, bob.Enter("Bob", password: "Sesame").players.Count);
    }

    [Fact]
    public async Task Clients_are_told_about_a_desync_and_may_upload_their_replays()
    {
        using var relay = new RelayRun("--rate 1000");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        using RelayClient annFights = RelayClient.Fight(relay.Port, "Ann"), bobFights = RelayClient.Fight(relay.Port, "Bob");
        annFights.Send(new LockstepInitedFightRequest());
        bobFights.Send(new LockstepInitedFightRequest());
        // Hashes for steps 100 and 200 make sense only after the battle has passed both.
        annFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.step >= 210);

        // Both players report 5 for step 100 and agree. For step 200 they report 6 and 0, and a
        // hash of 0 must be compared like any other.
        annFights.Send(RelayClient.Moves(100, 5));
        bobFights.Send(RelayClient.Moves(100, 5));
        annFights.Send(RelayClient.Moves(200, 6));
        bobFights.Send(RelayClient.Moves(200, 0));
        FightInconsistentInfo differ = annFights.Receive<FightInconsistentInfo>();
        Assert.Equal([1, 2], differ.roleIndexes);
        // The relay names the frame before the reported step: 199 for step 200.
        string report = relay.Line("desync in logic frame 199");
        Assert.Contains("Ann 6", report);
        Assert.Contains("Bob 0", report);
        // A client that keeps changing its hash can't flood the relay's output.
        for (int i = 10; i < 200; i++) annFights.Send(RelayClient.Moves(200, i));

        using var http = new HttpClient();
        // Uploads need the secret path from the desync message, which works only once.
        foreach ((string path, HttpStatusCode expected) in new[] { ("replay", HttpStatusCode.Forbidden), (differ.replay, HttpStatusCode.Created), (differ.replay, HttpStatusCode.Forbidden) })
        {
            using HttpResponseMessage answer = await http.PutAsync(new Uri($"http://127.0.0.1:{relay.Port}/{path}"), new ByteArrayContent([1, 2, 3]), TestContext.Current.CancellationToken);
            Assert.Equal(expected, answer.StatusCode);
        }
        // Single also proves that the two refused uploads left no file behind.
        Assert.Equal([1, 2, 3], await File.ReadAllBytesAsync(Directory.GetFiles(relay.Uploads).Single(), TestContext.Current.CancellationToken));
        // Steps 100 and 200 are the two compared frames. Ann's 190 later hashes for step 200 must
        // not add to either number.
        Assert.Equal("2 frames compared, 1 with different hashes", relay.Quit());
        // Read after Quit, which waits until the relay's output has been taken in completely.
        Assert.InRange(relay.Output.Lines, 1, 10);
    }

    [Fact]
    public void A_modified_client_cannot_flood_the_other_players()
    {
        using var relay = new RelayRun("--players 2 --rate 100");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob");
        using RelayClient annFights = RelayClient.Fight(relay.Port, "Ann"), bobFights = RelayClient.Fight(relay.Port, "Bob");
        annFights.Send(new LockstepInitedFightRequest());
        bobFights.Send(new LockstepInitedFightRequest());
        annFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.step >= 50);

        LockstepLockStepActionNotify notify = RelayClient.Moves(0, 0, 90);
        // An unknown field of 10,000 bytes.
        notify.actions[0].Unknown = [0xFA, 0x7F, 0x90, 0x4E, .. new byte[10_000]];
        bobFights.Send(notify);
        // Bob's movement must still reach Ann, but without the unknown field: the relay passes on
        // what it understands, not the bytes it received.
        LockstepLockStepUpdatePush frame = annFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.playerActions.Count > 0);
        Assert.Equal(90, frame.playerActions[0].actions.Single().@params.Single());
        Assert.Null(frame.playerActions[0].actions[0].Unknown);

        // A thousand requests for missed frames are answered only a few times.
        byte[] request = RelayClient.Bytes(new LockstepGetLockStepNotify());
        // Sends all requests in one go. TCP has no message borders, so the relay has to split them
        // by their lengths.
        bobFights.Send([.. Enumerable.Repeat(request, 1000).SelectMany(static bytes => bytes)]);
        int answers = 0, newest = frame.step;
        // Only live frames move the step forward, and Bob hasn't read any yet, so this first works
        // through his backlog from step 0. The 50 frames beyond the newest one give the relay half
        // a second more to answer.
        for (int step = 0; step < newest + 50;)
        {
            // Reads raw packets, because answers and live frames must both be seen in one pass,
            // and Receive would throw away one kind while it waits for the other.
            byte[] packet = bobFights.ReceivePacket();
            // Messages about the room arrive on battle connections too.
            if (packet[14] != (int)LockstepCommand.LOCKSTEP_MAIN) continue;
            var command = (LockstepSubCommand)packet[15];
            if (command == LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH) answers++;
            if (command == LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH) step = ProtocolUtil.Deserialize<LockstepLockStepUpdatePush>(packet[16..], packet.Length - 16, 150)!.step;
        }
        Assert.InRange(answers, 1, 30);
    }

    [Fact]
    public void A_thousand_idle_connections_do_not_keep_players_out()
    {
        using var relay = new RelayRun();
        // Bob's connection is slow: he connects first, but his first message arrives after all others have connected.
        using var bob = new RelayClient(relay.Port);
        RelayClient[] idle = [.. Enumerable.Range(0, 1000).Select(i => new RelayClient(relay.Port, $"127.0.{i % 4 + 1}.{i / 4 + 1}"))];
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann");
        bob.Enter("Bob");
        ann.Receive<FightInitData>();
        RelayClient.Fight(relay.Port, "Ann").Dispose();
        // Closed only now, so that the idle connections stay open during all of the steps above.
        Array.ForEach(idle, static client => client.Dispose());
    }

    [Fact]
    public void A_relay_in_the_background_keeps_running_when_its_terminal_closes()
    {
        using var relay = new RelayRun("--players 1 --rate 100", isInBackground: true);
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann");
        ann.Receive<FightInitData>();
        using RelayClient fights = RelayClient.Fight(relay.Port, "Ann");
        fights.Send(new LockstepInitedFightRequest());
        // The first empty line triggers the hangup. The frames awaited next show that the relay
        // has survived it.
        relay.Do("");
        fights.Receive<LockstepLockStepUpdatePush>(static frame => frame.step >= 20);
        // Brings the relay to the foreground, so that the commands that follow reach it and not
        // the shell.
        relay.Do("");
        relay.Do("loss 5");
        relay.Line("> loss 5");
        // The client sent no movements and so no hashes, which leaves nothing to compare.
        Assert.Equal("0 frames compared, no hashes", relay.Quit());
    }

    [Fact]
    public void Spoofed_datagrams_cannot_block_the_session_of_a_player()
    {
        const int Session = 1_234_567_890;
        KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--rate 100");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), bob = RelayClient.Join(relay.Port, "Bob"), annFights = RelayClient.Fight(relay.Port, "Ann");
        annFights.Send(new LockstepInitedFightRequest());
        using var bobFights = new UdpClient("127.0.0.1", relay.Port);
        // Bob's client is built by hand from single segments, numbered from 0, so that the test
        // controls each header field.
        bobFights.Send(RelayClient.Datagram(Session, 0, RelayClient.Bytes(new LockstepNetConnectRequest { playerId = "Bob", conv = Session })));
        bobFights.Send(RelayClient.Datagram(Session, 1, RelayClient.Bytes(new LockstepInitedFightRequest())));
        // This segment claims that 200 more fragments follow. Send it alone, then in one datagram behind a valid segment.
        byte[] forged = RelayClient.Datagram(Session, 2, [1, 2, 3]);
        // Byte 5 of a KCP segment says how many fragments are still to come. The forged segment
        // has number 2, the one that Bob's real movement uses afterwards: if the relay kept it,
        // KCP would drop the real one as a duplicate.
        forged[5] = 200;
        bobFights.Send(forged);
        // The segment in front repeats number 0 and is empty. It checks that the relay examines
        // all segments of a datagram, not just the first.
        bobFights.Send([.. RelayClient.Datagram(Session, 0, []), .. forged]);
        bobFights.Send(RelayClient.Datagram(Session, 2, RelayClient.Bytes(RelayClient.Moves(0, 0, 90))));
        // The limit of 500 steps, about five seconds, ends the wait if the movement was lost. The
        // next line then fails on an empty list.
        LockstepLockStepUpdatePush frame = annFights.Receive<LockstepLockStepUpdatePush>(static frame => frame.playerActions.Count > 0 || frame.step >= 500);
        Assert.Equal(2, Assert.Single(frame.playerActions).roleIndex);
    }

    [Fact]
    public void A_player_cannot_open_an_unlimited_number_of_KCP_sessions()
    {
        KcpPeer.SkipWithoutKcp();
        const LockstepSubCommand Connects = LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST, DoesNothing = (LockstepSubCommand)9;
        using var relay = new RelayRun("--players 1");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann");
        ann.Receive<FightInitData>();
        using var socket = new UdpClient("127.0.0.1", relay.Port);
        // Counts up to give each request its own KCP session number: 1 to 200 for the older
        // instance, 201 for the newest one's connect request, then 202 to 401.
        uint sessions = 0;
        // Even if Ann's older client instance (joinTime -1) requests many sessions, her newest one can still connect.
        for (int i = 0; i < 200; i++) Open(DoesNothing, joinTime: -1);
        uint newest = Open(Connects, joinTime: 0);
        for (int i = 0; i < 200; i++) Open(DoesNothing, joinTime: 0);

        // Each session that the relay has opened acknowledges its first datagram.
        HashSet<uint> open = [];
        // Collects the session number in the first four bytes of each datagram until the relay has
        // been silent for a second. The set keeps repeated datagrams from counting twice.
        var datagram = new byte[2000];
        while (socket.Client.Poll(1_000_000, SelectMode.SelectRead) && socket.Client.Receive(datagram) > 0) open.Add(BitConverter.ToUInt32(datagram));
        Assert.Contains(newest, open);
        // Far fewer than the 401 sessions requested.
        Assert.InRange(open.Count, 1, 30);

        uint Open(LockstepSubCommand command, long joinTime)
        {
            socket.Send(RelayClient.Datagram(++sessions, 0, RelayClient.Bytes(new LockstepNetConnectRequest { playerId = "Ann", joinTime = joinTime }, command)));
            return sessions;
        }
    }

    [Fact]
    public void The_relay_does_not_amplify_traffic_to_spoofed_addresses()
    {
        KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--players 1 --rate 1000");
        using RelayClient ann = RelayClient.Join(relay.Port, "Ann"), fights = RelayClient.Fight(relay.Port, "Ann");
        fights.Send(new LockstepInitedFightRequest());
        // Lets 300 frames pile up, so that a full answer to the request for missed frames would be
        // large.
        fights.Receive<LockstepLockStepUpdatePush>(static frame => frame.step >= 300);

        using var socket = new UdpClient("127.0.0.1", relay.Port);
        byte[] connect = RelayClient.Datagram(10001, 0, RelayClient.Bytes(new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }));
        // Without a nextStep it asks for the frames from 0 on.
        byte[] request = RelayClient.Datagram(10001, 1, RelayClient.Bytes(new LockstepGetLockStepNotify()));
        // Acknowledges all datagrams so far. An attacker with a forged address can do that without receiving them.
        request[16] = 1;
        socket.Send(connect);
        socket.Send(request);
        int received = 0;
        while (socket.Client.Poll(1_000_000, SelectMode.SelectRead)) received += socket.Client.Receive(new byte[2000]);
        // Counts bytes, not datagrams: the relay must answer, but with at most three times as much
        // as it was sent.
        Assert.InRange(received, 1, 3 * (connect.Length + request.Length));
    }

    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 25)]
    public void The_relay_survives_thousands_of_malformed_packets(bool isUdp, int thousands)
    {
        if (isUdp) KcpPeer.SkipWithoutKcp();
        using var relay = new RelayRun("--players 1");
        var traffic = new MalformedTraffic(relay.Port);
        // Warm up: the first packets fill pools and caches.
        for (int i = 0; i < 5; i++) traffic.Send(1000, isUdp);
        // Held is measured after a full garbage collection, so what remains is memory that the
        // relay still refers to.
        long before = relay.Memory.Held;
        for (int i = 0; i < thousands; i++) traffic.Send(1000, isUdp);
        // Shrinking is fine, so there is no lower limit. For 100,000 packets the upper one allows
        // 30 bytes each, so keeping even a small object per packet would exceed it.
        Assert.InRange(relay.Memory.Held - before, long.MinValue, 3_000_000);
        // The relay still responds.
        MalformedTraffic.Persist(() => RelayClient.Join(relay.Port, "Ann")).Dispose();
    }
}
