/*
 * Creates up to three water effects for a role and switches between them. EnterWater plays the
 * splash once. After that, Render chooses between Stay and Walk in each frame while the model is
 * in the water state, and moves the running effect along with the role. The two flags record which
 * one is running, and the methods here set at most one of them. StopWater ends everything and
 * resets both.
 */
using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Splashes and ripples of a role in the water. They aren't attached to the role, but follow it while it is swimming.
public partial class RoleGfx
{
    /// <summary>
    /// Must equal the number of RoleGfxWaterType values, because they index both arrays.
    /// </summary>
    private const int Kinds = 3;

    public readonly SceneObject?[] goWaterGfxs = new SceneObject?[Kinds];
    public readonly ParticleSystem?[] ptsWaterGfxs = new ParticleSystem?[Kinds];
    public bool bHasWater, bWalkWater, bStayWater;

    private void initWater()
    {
        for (int i = 0; i < Kinds; i++)
        {
            string name = GameGfx.GetGfxRoleWaterName((RoleGfxWaterType)i);
            if (!GameMain.s_gameConfig.sceneConfig.waterConfig.mapWaterGfxs.TryGetValue(name, out string? path) || string.IsNullOrEmpty(path)) continue;
            if (GameUtil.InstantiateFromAssetName(path) is not { } made) continue;
            made.Transform.SetParent(GameMain.s_goEffectRoot?.Transform, Keep.Local);
            made.Transform.LocalScale = new Vector3(Size);
            goWaterGfxs[i] = made;
            // The particles are on a named child, not on the root. Without that child, the object
            // is still moved, but Play and Stop do nothing.
            ptsWaterGfxs[i] = made.Child(GameGfx.s_gfxRoleWaterPtsName)?.Get<ParticleSystem>();
            bHasWater = true;
        }
    }

    private void destroyWater()
    {
        foreach (SceneObject? o in goWaterGfxs) o?.Destroy();
        // Clearing the slots makes a second call harmless: BeforeMVP and Destroy both end up here.
        Array.Clear(goWaterGfxs);
        Array.Clear(ptsWaterGfxs);
        bHasWater = bWalkWater = bStayWater = false;
    }

    public override void Render(float dt)
    {
        // Must come before the water check, because roles without water effects have delayed
        // effects too.
        PlayPending(dt);
        if (!bHasWater) return;
        if (bStayWater) PlaceStay();
        if (bWalkWater) PlaceWalk();
        if (!model.HasState(StateType.Water)) return;
        // The flags make each effect start only when the choice changes. If the angle goes from -1
        // to 90, Walk starts once, and later frames only move it.
        if (model.Angle < 0)
        {
            if (!bStayWater) StartStayWater();
        }
        else if (!bWalkWater)
        {
            StartWalkWater();
        }
    }

    public override void EnterWater()
    {
        // Also resets the flags, so that the next Render in the water state starts Stay or Walk
        // anew.
        StopWater();
        if (goWaterGfxs[(int)RoleGfxWaterType.Into] is not { } into) return;
        into.Transform.LocalPosition = Surface;
        Play(RoleGfxWaterType.Into);
    }

    public override void StartStayWater()
    {
        (bWalkWater, bStayWater) = (false, true);
        Stop(RoleGfxWaterType.Walk);
        // Placed before it plays, so that it doesn't start where it was last used.
        PlaceStay();
        Play(RoleGfxWaterType.Stay);
    }

    public override void StartWalkWater()
    {
        (bWalkWater, bStayWater) = (true, false);
        Stop(RoleGfxWaterType.Stay);
        PlaceWalk();
        Play(RoleGfxWaterType.Walk);
    }

    public override void ExitWater() => StopWater();
    public void Revive() => StopWater();

    public void StopWater()
    {
        for (int i = 0; i < Kinds; i++) Stop((RoleGfxWaterType)i);
        bWalkWater = bStayWater = false;
    }

    private void Play(RoleGfxWaterType type) => ptsWaterGfxs[(int)type]?.Play();
    private void Stop(RoleGfxWaterType type) => ptsWaterGfxs[(int)type]?.Stop();

    /// <summary>The role's position at ground level (height 0), where the water effects are displayed.</summary>
    private Vector3 Surface => view.GoHolder is { } holder ? holder.Transform.LocalPosition with { Y = 0 } : default;

    private void PlaceStay()
    {
        if (goWaterGfxs[(int)RoleGfxWaterType.Stay] is not { } stay || view.GoView is not { } body) return;
        stay.Transform.LocalPosition = Surface;
        stay.Transform.LocalRotation = body.Transform.LocalRotation;
    }

    private void PlaceWalk()
    {
        if (goWaterGfxs[(int)RoleGfxWaterType.Walk] is not { } walk || view.GoView is not { } body) return;
        // Turned by 90° from the body, unlike Stay: a body at 30° gives 120°.
        walk.Transform.LocalEuler = body.Transform.LocalEuler + new Vector3(0, 90, 0);
        walk.Transform.LocalPosition = Surface;
    }
}
