/*
 * Turns the touch of an item into a pickup in two steps. A collision handler marks the item as
 * collected and raises the matching collect event through SendCollect, and the collect handler
 * then lets the role eat the item. Both steps find the role and the item by the ids in the event's
 * context, and do nothing if either is missing. Dropped stars are only logged, while committed
 * stars are passed on to the game mode.
 */
using QVEngine.LuaType;

namespace Game;

// Handles the pickup of food and stars. The first role that touches an item gets it.
public static partial class EventHandler
{
    /// <summary>
    /// Set overwrites the table entry, and this runs after AddRoleEvents, so for an event that both
    /// register, the handler given here is the one that stays.
    /// </summary>
    private static void AddPickUps()
    {
        Set(EventMessageType.RoleFoodCollision, RoleFoodCollisionHandler);
        Set(EventMessageType.RoleFoodCollect, RoleFoodCollectHandler);
        Set(EventMessageType.RoleStarCollision, RoleStarCollisionHandler);
        Set(EventMessageType.RoleStarCollect, RoleStarCollectHandler);
        Set(EventMessageType.RoleStarDrop, RoleStarDropHandler);
        Set(EventMessageType.RoleStarCommit, RoleStarCommitHandler);
    }

    private static void RoleFoodCollisionHandler(ObjectDictionary? data)
    {
        // Food ids count up from 1, so the default of -1 for a missing id matches no food.
        if (RoleOf(data) is not { } role || GameLogic.s_foods.Get(data.GetInt(EventKey.FoodID, -1)) is not { } food) return;
        LogFood(EventMessageType.RoleFoodCollision, role, food);
        if (food.model.IsCollect) return;
        // Set the flag before raising the collect event. If roles 1 and 2 both touch food 7, role
        // 1 sets it and gets the food, and the call for role 2 returns at the check above, having
        // only been logged.
        food.model.IsCollect = true;
        SendCollect(EventMessageType.RoleFoodCollect, role, EventKey.FoodID, food.id, EventKey.FoodMetaID, food.model.meta.id);
    }

    private static void RoleStarCollisionHandler(ObjectDictionary? data)
    {
        if (RoleOf(data) is not { } role || GameLogic.s_stars.Get(data.GetInt(EventKey.StarID, -1)) is not { } star) return;
        LogStar(EventMessageType.RoleStarCollision, role, star);
        // The touch is logged before this check, so the log also shows roles that came too late.
        if (star.model.IsCollect) return;
        star.model.IsCollect = true;
        SendCollect(EventMessageType.RoleStarCollect, role, EventKey.StarID, star.id, EventKey.StarMetaID, star.model.meta.id);
    }

    /// <summary>
    /// Raises the event for picking up an item, while the event for touching it is still being handled. This overwrites the context that
    /// both events share, so the remaining listeners of the touch event see the values set here.
    /// </summary>
    private static void SendCollect(EventMessageType type, Role role, string key, int id, string metaKey, int metaID)
    {
        ObjectDictionary context = role.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        // RoleID, key and metaKey must match what the collect handler reads. Without the role id,
        // RoleOf returns null there and the item would stay marked as collected without being
        // eaten.
        context.SetInt(EventKey.RoleID, role.id);
        context.SetInt(key, id);
        context.SetInt(metaKey, metaID);
        GameMain.s_eventManager.Send(type, context);
    }

    private static void RoleFoodCollectHandler(ObjectDictionary? data)
    {
        // IsCollect isn't checked here, because the collision handler has already set it. Raising
        // this event directly therefore makes the role eat the food whatever the flag says.
        if (RoleOf(data) is not { } role || GameLogic.s_foods.Get(data.GetInt(EventKey.FoodID, -1)) is not { } food) return;
        role.EatFood(food);
        LogFood(EventMessageType.RoleFoodCollect, role, food);
    }

    private static void RoleStarCollectHandler(ObjectDictionary? data)
    {
        if (RoleOf(data) is not { } role || GameLogic.s_stars.Get(data.GetInt(EventKey.StarID, -1)) is not { } star) return;
        role.EatStar(star);
        LogStar(EventMessageType.RoleStarCollect, role, star);
    }

    private static void LogFood(EventMessageType type, Role role, Food food) => EventLog.Write(type, role.id, role.name,
        $", Food id dynamic: {food.id}, Food name gen: {food.name}, Food meta id: {food.model.meta.id}, Food meta name: {food.model.meta.name}");

    private static void LogStar(EventMessageType type, Role role, Star star) => EventLog.Write(type, role.id, role.name,
        $", Star id dynamic: {star.id}, Star name gen: {star.name}, Star meta id: {star.model.meta.id}, Star meta name: {star.model.meta.name}");

    private static void RoleStarDropHandler(ObjectDictionary? data)
    {
        // This handler has no effect on the game, so it can return early when logging is off.
        if (!GameLog.s_logEnable || RoleOf(data) is not { } role) return;
        EventLog.Write(EventMessageType.RoleStarDrop, role.id, role.name,
            $", Star power drop: {data.GetInt(EventKey.RoleStarPowerDrop)}, Star count drop: {data.GetInt(EventKey.RoleStarCountDrop)}");
    }

    private static void RoleStarCommitHandler(ObjectDictionary? data)
    {
        if (RoleOf(data) is not { } role) return;
        GameLogic.s_match.mode.RoleStarCommitHandler(role, data!);
        // A commit also counts as a use of the star skill: this is the same call that
        // Skill_5_UseHandler makes. The data can't be null here, since RoleOf found a role id in
        // it.
        GameLogic.s_match.mode.RoleUseStarSkillHandler(role, data!);
        EventLog.Write(EventMessageType.RoleStarCommit, role.id, role.name);
    }
}
