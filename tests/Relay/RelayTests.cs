using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Net.Http;
using System.Net.Sockets;
using System.Threading.Tasks;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class RelayTests
{
    public RelayTests() => ProtocolUtil.Init();

    private static LockstepLockStepActionNotify Moves(int step, int hash, params int[] headings)
    {
        var notify = new LockstepLockStepActionNotify { step = step, hash = hash };
        foreach (int heading in headings)
        {
            notify.actions.Add(new FightAction { type = ActionType.Move });
            notify.actions[^1].@params.Add(heading);
        }
        return notify;
    }

    [Fact]
    public void Whoever_comes_back_gets_each_frame_once_and_in_order()
    {
        using var relay = new RelayRun("--rate 200");
        using RelayFriend ann = RelayFriend.Join(relay, "Ann"), bob = RelayFriend.Join(relay, "Bob");
        FightInitData battle = bob.Hear<FightInitData>(1, 151);
        // Nobody learns what would let him into the place of another.
        Assert.Equal([("", "Ann", 1, 0), ("Bob", "Bob", 2, 1)], battle.players.Select(player => (player.playerId, player.name, player.roleIndex, player.groupIndex)));

        using RelayFriend annFights = RelayFriend.Fight(relay, "Ann"), bobFights = RelayFriend.Fight(relay, "Bob");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        bobFights.Say(3, 4, new LockstepInitedFightRequest());
        Assert.False(annFights.Hear<LockstepInitedFightResponse>(3, 4).start);
        annFights.Hear<LockstepStartFightPush>(3, 155);
        byte[] first = annFights.HearBytes();
        Assert.Equal("0000001271760000" + "0000000000000396" + "0800", Convert.ToHexString([.. first[..6], 0, 0, .. first[8..]]));

        // More than a frame takes, and in the order of the players, whoever was first.
        bobFights.Say(3, 1, Moves(0, 0, 90));
        annFights.Say(3, 1, Moves(0, 0, [.. Enumerable.Range(0, 20)]));
        List<FightPlayerAction> acts = [];
        while (acts.Count < 2) acts.AddRange(bobFights.Hear<LockstepLockStepUpdatePush>(3, 150).playerActions);
        Assert.Equal(16, acts.Single(act => act.roleIndex == 1).actions.Count);
        Assert.Equal(90, acts.Single(act => act.roleIndex == 2).actions.Single().@params.Single());

        relay.Do("cut Bob");
        while (annFights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 700) { }
        using RelayFriend back = RelayFriend.Fight(relay, "Bob");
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

    [Fact]
    public async Task Clients_that_disagree_are_told_and_may_leave_their_replays()
    {
        using var relay = new RelayRun("--rate 1000");
        using RelayFriend ann = RelayFriend.Join(relay, "Ann"), bob = RelayFriend.Join(relay, "Bob");
        using RelayFriend annFights = RelayFriend.Fight(relay, "Ann"), bobFights = RelayFriend.Fight(relay, "Bob");
        annFights.Say(3, 4, new LockstepInitedFightRequest());
        bobFights.Say(3, 4, new LockstepInitedFightRequest());
        while (annFights.Hear<LockstepLockStepUpdatePush>(3, 150).step < 210) { }

        annFights.Say(3, 1, Moves(100, 5));
        bobFights.Say(3, 1, Moves(100, 5));
        annFights.Say(3, 1, Moves(200, 6));
        bobFights.Say(3, 1, Moves(200, 0));
        Assert.Equal([1, 2], ann.Hear<FightInconsistentInfo>(1, 152).roleIndexes);
        string told = relay.Line("frame 199 differs");
        Assert.Contains("Ann 6", told);
        Assert.Contains("Bob 0", told);

        using var http = new HttpClient();
        using HttpResponseMessage answer = await http.PutAsync(new Uri($"http://127.0.0.1:{relay.Port}/../../evil"), new ByteArrayContent([1, 2, 3]), TestContext.Current.CancellationToken);
        Assert.True(answer.IsSuccessStatusCode);
        Assert.Equal([1, 2, 3], await File.ReadAllBytesAsync(Directory.GetFiles(relay.Uploads).Single(), TestContext.Current.CancellationToken));
        Assert.Equal("2 frames compared, 1 with different hashes", relay.Quit());
    }

    [Fact]
    public void A_hundred_thousand_altered_packets_do_the_relay_no_harm()
    {
        using var relay = new RelayRun("--players 1");
        byte[] buf = new byte[100_000];
        var packets = new AlteredPackets(1,
            ProtocolUtil.Serialize(Moves(100, 5, 1, 2, 3), 1)!,
            ProtocolUtil.Serialize(new LockstepGetLockStepNotify { nextStep = 3 }, 1)!,
            ProtocolUtil.Serialize(new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }, 1)!);
        byte[] join = ProtocolUtil.Serialize(new TeamPlayerInfo { playerId = "Ann", playerName = "Ann", roleId = 1 }, 1)!;
        long before = 0;
        for (int round = 0; round < 110; round++)
        {
            if (round == 10) before = Memory(relay);
            using RelayFriend ann = Persist(() => RelayFriend.Join(relay, "Ann"));
            RelayFriend fights = Persist(() => RelayFriend.Fight(relay, "Ann"));
            using var datagrams = new UdpClient("127.0.0.1", relay.Port);
            for (int i = 0; i < 1000; i++)
            {
                byte[] packet = packets.Next();
                if (i % 10 == 0) packet = RelayFriend.Bytes(1, 1, Altered(packets, join));
                if (i % 5 == 0) datagrams.Send(Altered(packets, Segment(i / 5, packet)));
                try
                {
                    fights.Send(packet);
                    fights.Drain(buf);
                    // No packet at all, behind which nothing can be understood.
                    if (i == 999) fights.Send([1, 2, 3, 4, 5, 6, 7, 8]);
                }
                catch (SocketException)
                {
                    // Another connection has taken the player's place, as a packet asked for.
                    fights.Dispose();
                    fights = Persist(() => RelayFriend.Fight(relay, "Ann"));
                }
            }
            fights.Dispose();
        }
        Assert.InRange(Memory(relay) - before, long.MinValue, 3_000_000);
        // It still lets people play.
        using RelayFriend last = Persist(() => RelayFriend.Join(relay, "Ann"));
        Assert.Equal("Ann", last.Hear<FightInitData>(1, 151).players.Single().name);
    }

    /// <summary>Packets that are still under way may take the place of a new connection too.</summary>
    private static RelayFriend Persist(Func<RelayFriend> connect)
    {
        for (int tries = 0; ; tries++)
        {
            try
            {
                return connect();
            }
            catch (Exception e) when (tries < 20 && e is SocketException or InvalidOperationException)
            {
            }
        }
    }

    private static byte[] Altered(AlteredPackets packets, byte[] bytes)
    {
        byte[] altered = packets.Cut([.. bytes]);
        packets.Alter(altered);
        return altered;
    }

    /// <summary>A datagram of KCP that brings a packet.</summary>
    private static byte[] Segment(int number, byte[] packet)
    {
        byte[] segment = [.. new byte[24], .. packet];
        BinaryPrimitives.WriteUInt32LittleEndian(segment, 10001);
        segment[4] = 81;
        segment[6] = 128;
        BinaryPrimitives.WriteInt32LittleEndian(segment.AsSpan(12), number);
        BinaryPrimitives.WriteInt32LittleEndian(segment.AsSpan(20), packet.Length);
        return segment;
    }

    private static long Memory(RelayRun relay)
    {
        relay.Do("memory");
        return long.Parse(relay.Line("memory").Split(' ')[1], CultureInfo.InvariantCulture);
    }
}
