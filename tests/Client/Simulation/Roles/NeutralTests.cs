using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class NeutralTests
{
    private const int Slime = 401;

    [Theory, InlineData(GameModeType.Star), InlineData(GameModeType.Jedi)]
    public void A_creature_that_was_killed_leaves_and_comes_back_healthy(GameModeType mode)
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, every: 200, times: 0), mode, roles: 2);
        arena.Wait(1);
        Neutral slime = Find(arena)!;
        int hp = slime.model.Hp;
        slime.model.SetStarPower(50);
        slime.AddHP(-30, null);
        slime.AddHP(-10000, null);
        int events = 0;
        for (EventMessageType type = EventMessageType.RoleStartRevive; type <= EventMessageType.RoleEndRevive; type++)
            GameMain.s_eventManager.AddEventListener(type, _ => events++, false);
        arena.Wait(arena.Match.revive_frame - 1);
        Assert.Same(slime, Find(arena));
        arena.Wait(1);
        Assert.Null(Find(arena));

        arena.Wait(() => Find(arena) != null, 200);
        Assert.Same(slime, Find(arena));
        Assert.Equal((true, hp, 0, 0), (slime.model.Alive, slime.model.Hp, slime.model.StarPower, slime.model.listHurtInfos.Count));
        Assert.False(slime.model.HasState(StateType.Dead));
        Assert.Equal((hp, true, 0), (slime.model.MaxHP, slime.model.EnableMove && slime.model.EnableSkill && !slime.model.EnableUnEffect, events));
        Assert.Equal(arena.Match.life_max, slime.model.Life);
    }

    private static Neutral? Find(Arena arena) => arena.Battle.roles.All().OfType<Neutral>().SingleOrDefault();

    [Fact]
    public void More_creatures_than_planned_are_made_on_the_spot()
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, numX: 3), GameModeType.Star, roles: 1);
        arena.Wait(1);
        Assert.Equal([1001, 1002, 1003], arena.Battle.roles.All().OfType<Neutral>().Select(neutral => neutral.id));
        Assert.Null(arena.Battle.gameRole.CreateNeutral(77, default));
    }
}
