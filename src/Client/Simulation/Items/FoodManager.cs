using System.Collections.Generic;
using System.Text;
using QVEngine.LuaType;

namespace Game;

/// <summary>Manages all food in the battle, and detects when a role touches it.</summary>
public sealed class FoodManager : ItemManager<Food>
{
    public readonly CellIndex<Food> gridTable = new();
    private readonly List<Food> _specialFood = [];
    private readonly List<Food> _listCollisionFoods = [];

    public override void Add(Food food)
    {
        base.Add(food);
        if (food.info.IsSpecialFood) _specialFood.Add(food);
        else gridTable.Set(food.info.gridX, food.info.gridZ, food);
    }

    public override void Remove(Food? food)
    {
        if (food == null) return;
        base.Remove(food);
        if (food.info.IsSpecialFood) _specialFood.Remove(food);
        else gridTable.Remove(food.info.gridX, food.info.gridZ);
    }

    /// <summary>Returns whether there is food in a cell of the spawn grid.</summary>
    public bool Has(int x, int z) => gridTable.Has(x, z);
    public Food? Get(int x, int z) => gridTable.Get(x, z);

    /// <summary>
    /// Finds the food in the grid cells near a role, except for food that has already been picked up. Special food isn't in the grid, see
    /// <see cref="FoodInfo.IsSpecialFood"/>.
    /// </summary>
    public void GetFoodAround(Role role, Fix catchRadius, List<Food> list) => gridTable.Around(role.model.Coord, catchRadius, list);

    public override void Simulate()
    {
        base.Simulate();
        if (Count() == 0) return;
        RoleManager roles = GameLogic.s_roles;
        for (int i = 0; i < roles.Count(); i++)
        {
            Role role = roles.GetByIndex(i)!;
            if (role.model.CatchRadius <= 0) continue;
            GetFoodAround(role, role.model.CatchRadius, _listCollisionFoods);
            // Copy the special food, too, because listeners may remove food that a role touches.
            for (int special = _specialFood.Count - 1; special >= 0; special--) _listCollisionFoods.Add(_specialFood[special]);
            foreach (Food food in _listCollisionFoods) checkOneRoleFoodCollision(role, food);
        }
    }

    private static void checkOneRoleFoodCollision(Role role, Food food)
    {
        if (!role.CanEatFood(food)) return;
        RoleModel eater = role.model;
        FixVec3 toFood = food.model.Coord - eater.Coord;
        FixVec3 facing = eater.Facing;
        if (facing.x * toFood.x + facing.y * toFood.y + facing.z * toFood.z <= 0) return;
        if (toFood.x * toFood.x + toFood.z * toFood.z > FixMath.Pow2(eater.CatchRadius + food.model.meta.radius)) return;

        ObjectDictionary context = role.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        context.SetInt(EventKey.RoleID, role.id);
        context.SetInt(EventKey.FoodID, food.id);
        GameMain.s_eventManager.Send(EventMessageType.RoleFoodCollision, context);
    }

    public override StringBuilder GetHashString(StringBuilder sb) => GetHashString(sb, "foods");
}
