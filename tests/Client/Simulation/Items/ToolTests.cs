/*
 * Places two roles around a single tool at (5.25, 5.25) and follows it from its first catcher to
 * the RoleEndCatch event. Begin leaves role 2 beside the tool and role 1 far away. The tests then
 * move, kill or interrupt the catcher and read the results from _caught.
 */
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>A role gets a tool by staying beside it for long enough.</summary>
public sealed class ToolTests
{
    private const int CollectFrames = 10;

    private static readonly DynamicMeta s_boots = new() { id = 501, name = "Boots", type = DynamicItemType.Tool, radius = 1, collect_frame = CollectFrames };

    /// <summary>
    /// Receives the ID of the role in each RoleEndCatch event. xUnit creates a new instance for
    /// each test, so the list starts empty.
    /// </summary>
    private readonly List<int> _caught = [];

    private Arena Begin()
    {
        Arena arena = new(new TestMap().AddItems(501, 10, 10, every: 100, times: 0), GameModeType.Jedi, roles: 2, items: s_boots);
        RoleModel.EnableStateMsg((int)EventMessageType.RoleEndCatch);
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEndCatch, data => _caught.Add(data!.GetInt(EventKey.RoleID)), false);
        arena.Place(arena.Role(1), 15, 15).Place(arena.Role(2), 5, 5).Wait(1);
        return arena;
    }

    [Fact]
    public void The_first_role_to_stay_beside_a_tool_for_long_enough_gets_it()
    {
        using Arena arena = Begin();
        Tool tool = arena.Battle.tools.First()!;
        Assert.Same(arena.Role(2), tool.model.catcher);
        // Role 1 arrives too late.
        arena.Place(5, 5).Wait(CollectFrames - 1);
        Assert.Null(tool.componentCatch.role);
        arena.Wait(1);
        Assert.Same(arena.Role(2), tool.componentCatch.role);

        arena.Wait(() => arena.Battle.tools.Count() == 0, 10);
        Assert.Equal([2], _caught);
        Assert.Null(arena.Role(2).model.GetCatchState());
        // Covers frame 100, when the next tool is due, and leaves the roles enough time to collect
        // that one too.
        arena.Wait(100);
        Assert.Equal(0, arena.Battle.tools.Count());
    }

    [Fact]
    public void A_tool_becomes_available_again_if_the_role_collecting_it_leaves_or_dies()
    {
        using Arena arena = Begin();
        ToolModel tool = arena.Battle.tools.First()!.model;
        arena.Place(arena.Role(2), 15, 5).Wait(2);
        Assert.Null(tool.catcher);
        arena.Place(arena.Role(2), 5, 5).Wait(2);
        Assert.Same(arena.Role(2), tool.catcher);

        // Role 2 loses far more health than it has, so it dies while still beside the tool.
        arena.Role(2).AddHP(-10000, null);
        arena.Place(5, 5).Wait(3);
        Assert.Same(arena.Role(1), tool.catcher);
        Assert.Empty(_caught);
        arena.Wait(() => _caught.Count == 1);
    }

    [Fact]
    public void A_tool_that_a_script_removes_on_its_way_to_a_role_can_be_picked_up_when_it_spawns_again()
    {
        using Arena arena = Begin();
        // The pool reuses the first tool after the two others.
        for (int tool = 0; tool < 3; tool++)
        {
            // A role in componentCatch means that the tool is already flying to it. The limit of
            // 120 frames exceeds the spawn interval of 100.
            arena.Wait(() => arena.Battle.tools.First()?.componentCatch.role != null, 120);
            arena.Battle.tools.Destroy();
        }
        arena.Wait(() => _caught.Count == 1, 120);
    }
}
