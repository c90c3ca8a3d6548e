/*
 * Flies an item from startCoord to endCoord in 15 logic frames. Both coordinates must be set
 * before the component is added, because OnAdd derives the step per frame from them. Simulate
 * removes the component on the last step, and OnRemove then makes the item collectable.
 */
namespace Game;

/// <summary>Moves a dropped item in a straight line to its target position. It can't be picked up during the flight.</summary>
public sealed class DynamicDropComponent : BaseComponent
{
    private const int s_frameTotal = 15;

    /// <summary>The role that dropped the item.</summary>
    public Role? roleOwner;
    public FixVec3 startCoord;
    public FixVec3 endCoord;
    public int frameTick;
    public FixVec3 deltaCoord;

    public DynamicDropComponent(ComponentType type) => (name, cType) = (ComponentManager.GetComponentName(type), type);

    public override void OnAdd()
    {
        owner!.model.EnableCollect = false;
        frameTick = 0;
        deltaCoord = (endCoord - startCoord) / s_frameTotal;
        owner.ChangePos(startCoord);
        Show();
    }

    public override void Simulate()
    {
        frameTick++;
        Show();
        WorldObjectModel model = owner!.model;
        // The last step assigns endCoord itself, so rounding in the division can't leave the item
        // beside its target. For a drop 30 units along x, deltaCoord.x is 2.
        model.nextCoord = frameTick < s_frameTotal ? model.coord + deltaCoord : endCoord;
        if (frameTick >= s_frameTotal) owner.RemoveComponent(this);
    }

    /// <summary>
    /// Runs for frame 0 in OnAdd, then for 1 to 15 in Simulate.
    /// </summary>
    private void Show() => (owner!.view as StarView).Try(frameTick, static (view, frame) => view.ShowDrop(frame, s_frameTotal));

    public override void OnRemove()
    {
        WorldObjectModel model = owner!.model;
        model.InitTerrain();
        model.EnableCollect = true;
        model.EnableMove = false;
        frameTick = 0;
        deltaCoord = FixVec3.Zero;
        if (!GameLog.s_logEnable || roleOwner == null || !GameLog.IsLogSkill(GameLogType.Event_RoleStarDrop_StarTerrain, roleOwner.id)) return;
        GameUtil.LogInfo($"DynamicDropComponent.OnRemove: Role id: {roleOwner.id}, role name: {roleOwner.name}, end coord: {endCoord}, " +
            $"terrain type: {model.terrainInfo.type}, Logic frame: {GameLogic.s_logicFrame}", GameUtil.CHANNEL_SKILL, true);
    }
}
