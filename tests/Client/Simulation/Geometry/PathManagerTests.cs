/*
 * Tests the search for paths over the walkability map, both square by square with Pathfinder and
 * as a list of corners with PathManager.FindWay. The PathManager is the static GameLogic.s_path,
 * and its Init takes up the map created last, so Init has to follow each new map or change of
 * squares. The expected paths are exact, since another equally short one would already be a
 * difference between clients.
 */
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

public class PathManagerTests
{
    // The map has 10 x 10 squares of 0.2 units.
    private readonly TestMap _map = new(200);
    /// <summary>
    /// Initializers run in the order of the fields, so the map exists before this is read.
    /// </summary>
    private readonly PathManager _paths = GameLogic.s_path;

    private string Path(int x, int z, int toX, int toZ)
    {
        // Repeated for each path, because the tests change squares between calls.
        _paths.Init();
        List<MapNode> path = [];
        new Pathfinder(_paths).FindPath(_paths.Get(x, z)!, _paths.Get(toX, toZ)!, path);
        return string.Join(' ', path);
    }

    [Fact]
    public void Every_client_chooses_the_same_path_if_several_are_equally_short()
    {
        // The diagonal step could come first, second or last at the same length. It has to come
        // first.
        Assert.Equal("2,2 3,3 4,3 5,3", Path(2, 2, 5, 3));
        Assert.Equal("", Path(2, 2, 2, 2));
    }

    [Fact]
    public void A_path_avoids_all_squares_where_a_role_cannot_stand()
    {
        // The first wall is open only at (4, 0) and the second only at (6, 9), which forces the
        // path through both gaps. Closing the first leaves no path.
        _map.SetSquares(4, 1, 4, 9, GridMap.Blocked);
        _map.SetSquares(6, 0, 6, 8, GridMap.Passable);
        Assert.Equal("3,9 3,8 3,7 3,6 3,5 3,4 3,3 3,2 3,1 4,0 5,1 5,2 5,3 5,4 5,5 5,6 5,7 5,8 6,9 7,9", Path(3, 9, 7, 9));
        _map.SetSquares(4, 0, 4, 0, GridMap.Blocked);
        Assert.Equal("", Path(3, 9, 7, 9));
    }

    /// <summary>
    /// The walker moves along z = 10, which is row 50. A wall up to row 20 isn't in the way, one up
    /// to 84 has to be passed at its end, and one up to 99 closes the map.
    /// </summary>
    [Theory]
    [InlineData(20, "")]
    [InlineData(84, "way")]
    [InlineData(99, "none")]
    public void A_path_has_corners_only_where_an_obstacle_is_in_the_way(int wallTo, string found)
    {
        TestMap map = new();
        map.SetSquares(48, 0, 52, wallTo, GridMap.Blocked);
        _paths.Init();
        List<MapNode> corners = [];
        bool isFound = _paths.FindWay(new(5, 0, 10), new(15, 0, 10), 1, corners);
        Assert.Equal(found, !isFound ? "none" : corners.Count == 0 ? "" : "way");
        Assert.All(corners, corner => Assert.InRange(corner.z, wallTo - 4, wallTo + 4));
    }

    /// <summary>
    /// Both targets are in the blocked columns 48 to 52. 10.3 is in column 51, near enough to the
    /// free side to count as reached, but 10.1 in column 50 isn't. Corners are returned in either
    /// case.
    /// </summary>
    [Theory]
    [InlineData(103, true)]
    [InlineData(101, false)]
    public void A_path_reaches_a_target_beside_an_obstacle_but_not_inside_it(int x, bool reaches)
    {
        TestMap map = new();
        map.SetSquares(48, 0, 52, 84, GridMap.Blocked);
        _paths.Init();
        List<MapNode> corners = [];
        Assert.Equal(reaches, _paths.FindWay(new(5, 0, 10), new(Fix.Ratio(x, 10), 0, 10), 1, corners));
        Assert.NotEmpty(corners);
    }

    [Fact]
    public void Only_positions_on_the_map_can_be_converted_to_squares()
    {
        _paths.Init();
        MapNode square = _paths.Coord2Node(new FixVec3(Fix.Ratio(95, 100), 3, Fix.Ratio(1, 100)))!;
        Assert.Equal("4,0", square.ToString());
        // A square is converted to its lowest corner, 4 * 0.2 = 0.8, not to its centre.
        Assert.Equal(Fix.Ratio(8, 10), _paths.Node2Coord(square).x);
        Assert.Null(_paths.Coord2Node(new FixVec3(2, 0, 0)));
        Assert.Null(_paths.Coord2Node(-FixVec3.UnitX));
        // From 0 to 0.65 are the squares 0 to 3, with both ends included.
        Assert.Equal(4, _paths.PF(FixVec3.Zero, new FixVec3(Fix.Ratio(65, 100), 0, 0)).Count);
    }
}
