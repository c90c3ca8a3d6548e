/*
 * Checks how a role in tall grass is tracked, revealed by hits, and how it flattens or shakes
 * tufts. The constructor builds one patch, registers it under id 1 and puts a walking role on tuft
 * 0, so the tests start inside the grass. They advance frames through the shared Stroll and then
 * read the role's grass state or the static GameLogic.s_grass, whose tables are keyed by patch id
 * and then by tuft index.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class GrassStateTests : IDisposable
{
    private readonly GrassConfig_Fix _grass;
    private readonly Stroll _stroll;

    // The patch has four rows and four columns of tufts. Each tuft is one unit wide. Tuft 0 has the lowest x and the highest z.
    public GrassStateTests()
    {
        TestMap map = new();
        // The angles are half extents, so the patch covers 8 to 12 on both axes.
        GrassConfig grass = new() { id = 1, gridAreaType = AreaShapeType.Rect, centerX = 1000, centerZ = 1000, rect_AngleW = 200, rect_AngleH = 200, row = 4, col = 4 };
        for (int i = 0; i < 16; i++) grass.listGrasses.Add(new GrassOneConfig { row = i / 4, col = i % 4 });
        grass.GenerateMapGrasses();
        _grass = new(grass);
        map.Config.listGrasses.Add(_grass);
        map.Config.mapGrasses.Add(1, _grass);
        _stroll = new Stroll(map).At(8.5, 11.5);
        _stroll.Model.EnterGrass(_grass);
    }

    public void Dispose() => _stroll.Dispose();

    private RoleModel Model => _stroll.Model;
    private WorldObjectStateGrass State => Model.grassState;
    private static Dictionary<int, GrassManager.Main> Flat => GameLogic.s_grass.mapGrassFlaser[1];

    /// <summary>
    /// The index is row * 4 + column, with rows counted down from high z: (12, 10.5) is row 1,
    /// column 3, so 7. The border at 12 still counts as inside.
    /// </summary>
    [Theory]
    [InlineData(8.1, 11.9, 0, true)]
    [InlineData(11.9, 8.1, 15, true)]
    [InlineData(12, 10.5, 7, true)]
    [InlineData(12.1, 10.5, -1, false)]
    public void The_game_tracks_which_patch_of_grass_a_role_stands_in(double x, double z, int tuft, bool inside)
    {
        _stroll.At(x, z).Go(-1);
        Assert.Equal((tuft, inside), (State.grassIndex, Model.HasState(StateType.Grass)));
    }

    /// <summary>
    /// The second hit restarts the countdown: the role stays revealed for 44 more frames and is
    /// hidden on the 45th. The alpha cache follows one frame later.
    /// </summary>
    [Fact]
    public void A_hit_reveals_a_role_in_the_grass_for_three_seconds()
    {
        State.SetVisibleFromAttack(true);
        _stroll.Go(-1, 30);
        State.SetVisibleFromAttack(true);
        _stroll.Go(-1, 44);
        Assert.True(State.isVisibleFromAttack);
        _stroll.Go(-1);
        Assert.Equal((false, true), (State.isVisibleFromAttack, State.isVisibleFromAttachAlphaCache));
        _stroll.Go(-1);
        Assert.False(State.isVisibleFromAttachAlphaCache);
    }

    [Fact]
    public void A_role_that_can_flatten_grass_holds_down_the_tuft_below_it()
    {
        _stroll.Go(-1);
        Model.StartSquash(10);
        _stroll.Go(-1, 2);
        Assert.Equal([0], Flat.Keys);
        Assert.Equal(1, Flat[0].roleNum);

        // Clearing the table first proves that a role which has stopped squashing adds no new
        // entry.
        Flat.Clear();
        Model.StopSquash();
        _stroll.Go(-1);
        Assert.Empty(Flat);
    }

    [Fact]
    public void Flattened_grass_rises_again_after_the_role_has_left_the_patch()
    {
        _stroll.Go(-1);
        Model.StartSquash(10);
        _stroll.Go(-1, 2).Until(StateType.Grass, isIn: false, degrees: 90);
        _stroll.Go(-1, 40);
        Assert.Empty(Flat);
    }

    /// <summary>
    /// From (8.5, 11.5), facing 330 leads to higher x and lower z. Tuft 6 is row 1, column 2.
    /// </summary>
    [Fact]
    public void A_dash_shakes_the_tufts_on_its_path()
    {
        _stroll.Go(-1);
        ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
        dash.roleTrigger = _stroll.Role;
        dash.speed = dash.initSpeed = Fix.Ratio(26, 10);
        dash.Duration = 2;
        Model.ChangeFacing(330);
        Model.StartShift(dash);
        _stroll.Go(-1, 2);
        Assert.Equal([0, 1, 6], GameLogic.s_grass.mapGrassShake[1].Keys.Order());
    }
}
