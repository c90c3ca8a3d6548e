/*
 * Carries one player's battle figures as tags 1 to 18, which MessageForm finds through reflection.
 * The tag, not the property's name or position, identifies a value on the wire. No field is
 * optional, so zeros are written too.
 */
namespace com.quorvanel.zorva.protocol.game;

/// <summary>A player's statistics for one battle.</summary>
public sealed class BiFightStatisPlayerData : ProtocolMessage
{
    [Tag(1)] public string? playerId { get; set; }
    [Tag(2)] public int roleId { get; set; }
    [Tag(3)] public int roleIndex { get; set; }
    [Tag(4)] public int groupIndex { get; set; }
    [Tag(5)] public int kill { get; set; }
    [Tag(6)] public int death { get; set; }
    [Tag(7)] public int skill1Times { get; set; }
    [Tag(8)] public int skill1Hit { get; set; }
    [Tag(9)] public int skill2Times { get; set; }
    [Tag(10)] public int skill2Hit { get; set; }
    [Tag(11)] public int skill3Times { get; set; }
    [Tag(12)] public int skill3Hit { get; set; }
    [Tag(13)] public int starPowerCollect { get; set; }
    [Tag(14)] public int starPowerLose { get; set; }
    [Tag(15)] public int starCommit { get; set; }
    [Tag(16)] public int climb { get; set; }
    [Tag(17)] public int dive { get; set; }
    /// <summary>
    /// Travels as the number 1 or 0, but any nonzero number is read as true.
    /// </summary>
    [Tag(18)] public bool ai { get; set; }
}
