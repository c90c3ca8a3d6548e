using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// Ends a battle in two steps: Leave stops it but keeps its data for the results, then Drop releases it.
public sealed partial class Battle
{
    private enum Stage { Startup, Empty, Running, Finished }

    // Scene objects that are destroyed at the end of the battle.
    private readonly List<SceneObject> _inScene = [];
    private Stage _stage;

    /// <summary>True if the battle has ended or hasn't started. Nothing is simulated then.</summary>
    public bool IsLeft => _stage != Stage.Running;

    /// <summary>Creates a parent for scene objects of this battle. Returns null if the battle isn't rendered.</summary>
    internal SceneObject? MakePlace(string name, SceneObject? root)
    {
        if (!hasViews) return null;
        SceneObject place = new(name, root);
        _inScene.Add(place);
        return place;
    }

    /// <summary>Registers a scene object to be destroyed at the end of the battle.</summary>
    internal void TakeAlong(SceneObject? thing)
    {
        if (thing != null) _inScene.Add(thing);
    }

    /// <summary>
    /// Stops the battle, but keeps the data that the results screen needs: players and bots until <see cref="Drop"/> is called, and
    /// statistics until the next battle starts.
    /// </summary>
    internal void Leave()
    {
        if (IsLeft) return;
        _stage = Stage.Finished;
        server.Destroy();
        logic.Destroy();
        // Clear the recording now. Clearing it later could discard a replay that scripts have loaded after the end of the battle.
        lockstep.replayManager.Destroy();
        scene.Destroy();
        sounds.End();
        gameRole.Destroy(false);
        foreach (SceneObject thing in _inScene) thing.Destroy();
        // The scene stays visible behind the results, so turn off the post effects that scripts have enabled.
        GameMain.s_cameraController?.post?.DisableAllPostEffect();
        GameMain.s_cameraController = null;
        GameMain.s_netFight = null;
        PacketPool.Release();
        Packet.s_bIsInFight = false;
        GameMain.s_pool.Destroy();
        gameRole.EndStates();
    }

    /// <summary>Releases the current battle completely, and replaces it with an empty one that scripts can configure.</summary>
    internal static void Drop()
    {
        if (Current._stage == Stage.Empty) return;
        Current.Leave();
        GfxScriptObjectManager.Destroy();
        GameMain.RenewEffectRoot();
        Current.gameRole.Destroy(true);
        Current.sounds.Destroy();
        Current = new(Current, Current.lockstep.replayManager);
    }

    /// <summary>Discards all battle data when the game shuts down, in case the same process starts the game again.</summary>
    internal static void Forget()
    {
        GfxScriptObjectManager.Destroy();
        Current = new(new BattleSetup(), new());
    }
}
