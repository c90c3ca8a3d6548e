using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>Stands in for the fight server in a battle without one.</summary>
public sealed class GameServer
{
    /// <summary>Takes what the player does, for the next frame.</summary>
    public void PushActions(LockstepLockStepActionNotify notify) { }
}
