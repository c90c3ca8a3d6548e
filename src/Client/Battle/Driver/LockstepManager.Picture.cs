/*
 * Hands dt to the current battle's managers, then to s_ui and s_damages; it calls no Simulate and
 * changes neither the logic frame number nor the stored hash itself.
 */
#pragma warning disable RS0030 // A picture's time.

namespace Game;

public sealed partial class LockstepManager
{
    /// <summary>Draws the battle between two logic frames.</summary>
    public void Render(float dt)
    {
        Battle battle = Battle.Current;
        battle.match.Render(dt);
        battle.roles.Render(dt);
        battle.foods.Render(dt);
        battle.stars.Render(dt);
        battle.tools.Render(dt);
        battle.holes.Render(dt);
        battle.bullets.Render(dt);
        battle.grass.Render(dt);
        GameLogic.s_ui.Render(dt);
        RoleUI.s_damages.Render(dt);
    }
}
