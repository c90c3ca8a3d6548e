using System;

namespace Game;

/// <summary>Moves an item to the role that picked it up, with increasing speed.</summary>
public sealed class CatchComponent : BaseComponent
{
    /// <summary>The amount that is added to <see cref="speed"/> in each logic frame, in hundredths of a unit.</summary>
    private static readonly Fix s_speedInc = 18;

    /// <summary>The divisor that converts <see cref="speed"/> from hundredths of a unit to units.</summary>
    private static readonly Fix s_speedBili = 100;

    /// <summary>The extra height that the item gains in each of the first two logic frames of its flight to the role.</summary>
    private static readonly Fix s_heightY = Fix.Ratio(2, 10);

    public Role? role;

    /// <summary>Called one logic frame after the item has reached the role.</summary>
    public Action? callback;

    public Fix speed;
    public int frame;
    public bool isFinish;

    public CatchComponent() => (name, cType) = (ComponentManager.GetComponentName(ComponentType.Catch), ComponentType.Catch);

    public override void OnAdd()
    {
        owner!.model.EnableMove = true;
        speed = 0;
        frame = 0;
        isFinish = false;
    }

    public override void Simulate()
    {
        if (isFinish)
        {
            owner!.RemoveComponent(this);
            return;
        }
        frame++;
        speed += s_speedInc;
        Fix step = speed / s_speedBili;
        WorldObjectModel item = owner!.model;

        // Roles are simulated before items, so NextCoord is already the position that the role reaches in this logic frame.
        FixVec3 target = role!.model.NextCoord;
        FixVec3 diff = target - item.coord;
        Fix distance = FixMath.Sqrt(diff.x * diff.x + diff.y * diff.y + diff.z * diff.z);
        isFinish = distance <= step;
        item.nextCoord = isFinish ? target : item.coord + diff * step / distance;
        if (frame <= 2) item.nextCoord.y += s_heightY;
    }

    public override void OnRemove()
    {
        Action? arrived = callback;
        Release();
        arrived?.Invoke();
    }

    public void Release()
    {
        role = null;
        callback = null;
    }
}
