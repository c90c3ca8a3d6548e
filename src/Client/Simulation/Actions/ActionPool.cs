/*
 * Keeps one lending pool per action type and finds it by the type's distance from ActionType.Move.
 * GetAction rents from that pool, and Recovery uses the action's own type to return it to the same
 * one, so the type must not change while the action is rented.
 */
using System;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>An object pool for actions, so that logic frames don't allocate.</summary>
public sealed class ActionPool
{
    private const int initCount = 10;

    /// <summary>
    /// The order must match the numeric order of ActionType from Move on, because PoolOf uses the
    /// difference as the index.
    /// </summary>
    private readonly LendingPool<UserAction>[] _pools =
    [
        Of(() => new MoveAction()), Of(() => new LevelUpAction()), Of(() => new ReviveAction()), Of(() => new ClimbAction()), Of(() => new DiveAction()),
        Of(() => new Skill1StartAction()), Of(() => new Skill1ProcessAction()), Of(() => new Skill1UseAction()), Of(() => new Skill1CancelAction()),
        Of(() => new Skill2StartAction()), Of(() => new Skill2ProcessAction()), Of(() => new Skill2UseAction()), Of(() => new Skill2CancelAction()),
        Of(() => new Skill3StartAction()), Of(() => new Skill3ProcessAction()), Of(() => new Skill3UseAction()), Of(() => new Skill3CancelAction()),
        Of(() => new Skill4StartAction()), Of(() => new Skill4ProcessAction()), Of(() => new Skill4UseAction()), Of(() => new Skill4CancelAction()),
    ];

    public void Init()
    {
        foreach (LendingPool<UserAction> pool in _pools) pool.Fill(initCount);
    }

    /// <summary>Rents an action. Returns null for types that aren't implemented, such as those for the fifth skill slot.</summary>
    public UserAction? GetAction(ActionType type) => PoolOf(type)?.Take();

    public void Recovery(UserAction action) => PoolOf(action.type)?.GiveBack(action);

    private LendingPool<UserAction>? PoolOf(ActionType type)
    {
        int index = type - ActionType.Move;
        // The cast to uint checks both ends at once: a type just before Move gives -1, which
        // becomes 4,294,967,295 and so yields null.
        return (uint)index < (uint)_pools.Length ? _pools[index] : null;
    }

    private static LendingPool<UserAction> Of(Func<UserAction> make) => new(make, action => action.Reset());
}
