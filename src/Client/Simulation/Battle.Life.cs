using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// How a battle ends: first nothing moves in it any more, then, after its results, nothing leads to it.
public sealed partial class Battle
{
    private enum Stage { Empty, Fought, LookedBackOn }

    // What hangs in the scene and goes with it.
    private readonly List<SceneObject> _inScene = [];
    private Stage _stage;

    /// <summary>Nothing of it is simulated or shown.</summary>
    public bool IsLeft => _stage != Stage.Fought;

    /// <summary>Makes a place in the scene for things that only this battle has. None where nobody sees them.</summary>
    internal SceneObject? MakePlace(string name, SceneObject? root)
    {
        if (!hasViews) return null;
        SceneObject place = new(name, root);
        _inScene.Add(place);
        return place;
    }

    /// <summary>The object is removed at the end of the battle, if it is still there.</summary>
    internal void TakeAlong(SceneObject? thing)
    {
        if (thing != null) _inScene.Add(thing);
    }

    /// <summary>Ends what moves in it. Its players and bots stay for the results, and so does all that it knows, but for its recording.</summary>
    internal void Leave()
    {
        if (IsLeft) return;
        _stage = Stage.LookedBackOn;
        server.Destroy();
        logic.Destroy();
        // A recording that scripts load from now on is for the next battle.
        lockstep.replayManager.Destroy();
        scene.Destroy();
        sounds.End();
        gameRole.Destroy(false);
        foreach (SceneObject thing in _inScene) thing.Destroy();
        // It stays on its object, with the battle's last picture, but without what scripts have switched on.
        GameMain.s_cameraController?.post?.DisableAllPostEffect();
        GameMain.s_cameraController = null;
        GameMain.s_netFight = null;
        PacketPool.Release();
        Packet.s_bIsInFight = false;
        GameMain.s_pool.Destroy();
        gameRole.EndStates();
    }

    /// <summary>Lets go of the current battle as a whole. An empty one takes its place, for what scripts set up next.</summary>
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

    /// <summary>The game is over: nothing of it serves the next one.</summary>
    internal static void Forget() => Current = new(new BattleSetup(), new());
}
