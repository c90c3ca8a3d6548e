/*
 * Checks the encoding of network messages, which consists of tagged fields in the protobuf wire
 * format, and the path from a received packet to the battle. Push wraps a hex body in a packet and
 * hands it to ProtocolUtil.Push_CallBack, which decodes it and calls the callback for its sub-ID.
 * The constructor points these callbacks at two lists: single logic frames (150) go to _frames and
 * batches (151) to _batches. The callbacks are static, so Dispose has to remove them, or a later
 * test would still write to the lists of this one.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public sealed class ProtocolTests : IDisposable
{
    private readonly List<LockstepLockStepUpdatePush> _frames = [];
    private readonly List<LockstepSendLockStepPush> _batches = [];

    public ProtocolTests()
    {
        ProtocolUtil.Init();
        ProtocolUtil.SetCallBack_LockStepUpdate(_frames.Add);
        ProtocolUtil.SetCallBack_GetLockStep(_batches.Add);
    }

    public void Dispose()
    {
        ProtocolUtil.SetCallBack_LockStepUpdate(null);
        ProtocolUtil.SetCallBack_GetLockStep(null);
    }

    /// <summary>
    /// Two hex digits make one byte, hence the halved length. The hex string must not contain
    /// spaces.
    /// </summary>
    private static void Push(byte subID, string hex) =>
        ProtocolUtil.Push_CallBack(new Packet { MainID = 3, SubID = subID, ProtoBuf = Convert.FromHexString(hex), ProtoLen = hex.Length / 2 });

    private static FightAction Action(ActionType type, params int[] numbers)
    {
        var action = new FightAction { type = type };
        action.@params.AddRange(numbers);
        return action;
    }

    /// <summary>
    /// Pairs messages with their exact bytes. Each field starts with a tag of field number * 8 +
    /// wire type, so 08 is field 1 as a number and 12 is field 2 with a length. Numbers store 7
    /// bits per byte, lowest first: AC02 is 44 + 2 * 128 = 300. Negative numbers take 10 bytes.
    /// Some fields are written even if they are zero or empty (0800, 0A00), while others, such as
    /// hash, are left out.
    /// </summary>
    public static TheoryData<ProtocolMessage, string> Messages()
    {
        var notify = new LockstepLockStepActionNotify { step = 300, hash = -1 };
        notify.actions.Add(Action(ActionType.Move, 5, 0, -3));
        // 150 numbers of 2 bytes plus the type make 302 bytes, so the length itself needs two
        // bytes (AE02).
        var long300 = new FightAction();
        long300.@params.AddRange(Enumerable.Repeat(1, 150));
        var player = new FightPlayerAction();
        player.actions.Add(long300);
        return new()
        {
            { new LockstepLockStepActionNotify { step = 5 }, "0805" },
            { notify, "08AC02" + "1211" + "0801" + "1005" + "1000" + "10FDFFFFFFFFFFFFFFFF01" + "18FFFFFFFFFFFFFFFFFF01" },
            { player, "0800" + "12AE02" + "0800" + string.Concat(Enumerable.Repeat("1001", 150)) },
            { new LockstepSendLockStepPush { finish = true, currentStep = 1 }, "0801" + "1001" },
            { new FightPlayer { name = "Änn", roleType = 1101, roleIndex = 2, teamId = "x" }, "0A00" + "1204C3846E6E" + "18CD08" + "2002" + "320178" },
            { new RoomInitData { step = MatchStep.READY, type = RoomType.TEAM, seed = -2, durationTime = 7 }, "0800" + "1002" + "1803" + "28FEFFFFFFFFFFFFFFFF01" + "3000" + "4007" },
            { new LockstepStartFightPush(), "" },
        };
    }

    [Theory]
    [MemberData(nameof(Messages))]
    public void Network_messages_are_encoded_exactly_as_servers_expect(ProtocolMessage message, string hex)
    {
        Assert.Equal(hex, Convert.ToHexString(ProtocolUtil.Serialize(message, 1)!));
        // The extra byte lies behind the given length. Reading it would make the message
        // malformed, so this shows that the decoder respects the length and not the size of the
        // array.
        byte[] longer = [.. Convert.FromHexString(hex), 0xFF];
        ProtocolMessage read = ProtocolUtil.Deserialize(message.GetType().Name, longer, longer.Length - 1, 150)!;
        Assert.IsType(message.GetType(), read);
        Assert.Equal(hex, Convert.ToHexString(ProtocolUtil.Serialize(read, 2)!));
    }

    [Fact]
    public void Unknown_fields_from_a_newer_server_are_preserved()
    {
        // An integer, a string, a group that contains an integer, and a known field with the wrong type.
        const string Unknown = "7807" + "A20603616263" + "AB060801AC06" + "1D01020304";
        byte[] bytes = Convert.FromHexString("0805" + Unknown);
        var notify = ProtocolUtil.Deserialize<LockstepLockStepActionNotify>(bytes, bytes.Length, 150)!;
        // The last unknown part has the number of hash (3) but a fixed 4-byte value, so hash stays
        // 0 and the part is kept as unknown data.
        Assert.Equal((5, 0), (notify.step, notify.hash));
        Assert.Equal(bytes, ProtocolUtil.Serialize(notify, 1));
    }

    [Fact]
    public void Scripts_can_write_and_read_network_messages()
    {
        using var lua = new LuaState();
        // The seed doesn't fit into 32 bits, which shows that scripts don't truncate it. Lists
        // keep their zero-based index in Lua, so the first player is players[0]. The enum value
        // READY comes back as the number 2.
        object? result = lua.Load("""
            local protocol = com.quorvanel.zorva.protocol.game
            local room = protocol.RoomInitData()
            room.matchId, room.seed, room.step = 4, 123456789012, protocol.MatchStep.READY
            local ann = protocol.FightPlayer()
            ann.playerId, ann.name = "1", "Ann"
            room.players:Add(ann)
            local bytes = Game.ProtocolUtil.Serialize(room, 1)
            local read = Game.ProtocolUtil.Deserialize("RoomInitData", bytes, #bytes, 150)
            return table.concat({ read.matchId, read.seed, read.step, #read.players, read.players[0].name }, " ")
            """u8.ToArray(), "test.lua").Call();
        Assert.Equal("4 123456789012 2 1 Ann", result);
    }

    [Theory]
    [InlineData("08")]                         // a field without its value
    [InlineData("08FFFFFFFFFFFFFFFFFFFF01")]   // a number longer than 10 bytes
    [InlineData("12050800")]                   // a nested message longer than the data
    [InlineData("1202120A")]                   // a nested message longer than its parent
    [InlineData("12FFFFFFFFFFFFFFFFFF01")]     // a negative length
    [InlineData("0001")]                       // invalid field number 0
    [InlineData("0F")]                         // unknown wire type
    [InlineData("7B0801")]                     // a group without an end
    [InlineData("7C")]                         // the end of a group without a start
    public void Malformed_network_messages_are_dropped_and_logged(string hex)
    {
        using var log = new LogLines();
        Push(150, hex);
        // Nested messages are in field 2 of a single frame but in field 3 of a batch, so the tag
        // 12 has to become 1A to cause the same damage there.
        Push(151, hex.Replace("12", "1A"));
        Assert.Empty(_frames);
        Assert.Empty(_batches);
        Assert.Equal(["Net: ProtocolUtil.Deserialize: Deserialize data failed !", "Net: ProtocolUtil.Deserialize: Deserialize data failed !"], log);
    }

    [Fact]
    public void Logic_frames_from_the_server_reach_the_battle()
    {
        Push(150, "");
        Push(150, "0807" + "1208" + "0802" + "1204" + "0801" + "105A");
        Push(150, "0808");
        Push(152, "0809");
        // The push with sub-ID 152 is ignored. Frames without actions share one object, so the
        // first entry now shows step 8 of the third push, and a callback must not keep such a
        // frame. The frame with actions has its own object.
        Assert.Equal(3, _frames.Count);
        Assert.Equal(8, _frames[0].step);
        Assert.Same(_frames[0], _frames[2]);
        // Read from the inside out: 105A is the number 90, 0801 the type Move and 0802 the role
        // index 2. The two lengths, 4 and 8, enclose them.
        FightPlayerAction player = Assert.Single(_frames[1].playerActions);
        Assert.Equal((7, 2, ActionType.Move, 90), (_frames[1].step, player.roleIndex, player.actions[0].type, player.actions[0].@params[0]));

        Push(151, "0801" + "1009" + "1A020805");
        Assert.Equal((true, 9, 5), (_batches[0].finish, _batches[0].currentStep, _batches[0].datas[0].step));
    }

    [Theory]
    [InlineData(150, "08FFFFFFFFFFFFFFFFFF01")]
    [InlineData(150, "0891BF05")]
    [InlineData(151, "08011091BF05")]
    [InlineData(151, "080110011A0408 91BF05")]
    public void Logic_frames_with_impossible_numbers_are_dropped(byte subID, string hex)
    {
        using var log = new LogLines();
        // The bytes 91BF05 are 17 + 63 * 128 + 5 * 16384 = 90001, and the first case is -1. In a
        // batch, a single bad step inside drops the whole batch.
        Push(subID, hex.Replace(" ", ""));
        Assert.Empty(_frames);
        Assert.Empty(_batches);
        Assert.Contains("is dropped", Assert.Single(log));
        // 90,000 is the last step that is accepted.
        Push(150, "0890BF05");
        Assert.Equal(90_000, Assert.Single(_frames).step);
    }

    [Fact]
    public void A_network_message_that_cannot_be_serialized_is_logged()
    {
        using var log = new LogLines();
        Assert.Null(ProtocolUtil.Serialize(new FightAction(), 77));
        Assert.Null(ProtocolUtil.Serialize(null, 1));
        Assert.Null(ProtocolUtil.Deserialize("Packet", [], 0, 150));
        // All three calls return null instead of throwing, but one of them does so without a log
        // line.
        Assert.Equal(2, log.Count);
        Assert.StartsWith("Net: ProtocolUtil.Serialize: Serialize data failed !", log[0]);
    }
}
