/*
 * Checks two calculations of SkillUtil without running any frames: one step of a gradual turn, and
 * the point where a jump ends. The jump test places a role in a Field and fills the context
 * dictionary with the entries that the words in its row ask for.
 */
using System;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public class SkillUtilTests
{
    /// <summary>
    /// The step is 30° even if the target is closer: from 10° towards 350°, the role reaches 10 -
    /// 30 = -20, which is 340°.
    /// </summary>
    [Theory]
    [InlineData(10, 350, 340)]
    [InlineData(350, 10, 20)]
    [InlineData(10, 50, 40)]
    // For a half turn, both directions are equally short. The role then turns via 270°.
    [InlineData(0, 180, 330)]
    [InlineData(180, 0, 210)]
    public void A_role_that_turns_gradually_turns_in_the_shorter_direction(int from, int to, int reached) => Assert.Equal(reached, SkillUtil.CaculateAngleChange(from, to, 30));

    // The role stands at (17, 5) and faces +x. The map measures 20 × 20 units.
    [Theory]
    [InlineData("", 17 + 2, 5)]
    [InlineData("far", 20, 5)]
    [InlineData("aims", 3, 4)]
    [InlineData("dives across", 17, 9)]
    [InlineData("dives along", 9, 5)]
    [InlineData("climbs aims dives along", 6, 7)]
    public void A_jump_goes_straight_ahead_unless_the_role_aims_climbs_or_dives(string does, int x, int z)
    {
        using Field field = new();
        Role role = field.Add(1);
        field.Place(role, 17, 5);
        role.model.ChangeFacing(0);
        ObjectDictionary cxt = [];
        if (does.Contains("aims")) cxt[EventKey.SkillFixedPos] = new FixVec3(3, 0, 4);
        // Map values are hundredths of a unit, so 600 and 700 mean (6, 7). The last row sets all
        // three entries, and the climb target wins.
        if (does.Contains("climbs")) cxt[EventKey.Climb] = new ClimbConfig_Fix(new()) { climb_Target = new(new() { centerX = 600, centerZ = 700 }) };
        if (does.Contains("dives"))
        {
            DiveCoordType along = does.Contains("across") ? DiveCoordType.Vertical : DiveCoordType.Horizontal;
            cxt[EventKey.Dive] = new DiveConfig_Fix(new() { diveCoordType = along, coordValue = 900 });
        }
        FixVec3 end = SkillUtil.CaculateEndCoord(role, does.Contains("aims"), does == "far" ? 9 : 2, cxt);
        Assert.Equal((x, z), (Math.Round(end.x.Raw / 65536.0), Math.Round(end.z.Raw / 65536.0)));
    }
}
