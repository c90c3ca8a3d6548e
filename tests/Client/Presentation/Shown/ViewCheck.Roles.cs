/*
 * Compares how roles are drawn with their models, during the battle and in the line-up afterwards.
 * Look calls LookAt for each role in a rendered frame, and its local functions go on to the
 * effects, the star above the head and the status display. Their comparisons go through Check to
 * Expect, which counts successive broken frames per rule text and role and records a fault once
 * the patience is used up. LookAtLineUp is a second entry point that advances Frames itself and
 * grants no patience. The sight helpers serve the grass check too, and Distance serves bullets,
 * items and snapshots.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

internal sealed partial class ViewCheck
{
    private void LookAt(Role role)
    {
        // A role that lacks a holder, a body or an animator is skipped without a fault, so the
        // rest may use these three without null checks.
        if (role.view is not { GoHolder: { } holder, GoView: { } body, animator.animator: { } animator } view) return;
        RoleModel model = role.model;
        // Dashes, jumps and flights have their own animations and effects.
        bool isForced = model.IsMoving() || model.HasState(StateType.Fly), isSwimming = model.HasState(StateType.Water);
        // Stun effects count only while exec is set. A role with skill frames left is exempt from
        // the stun, swim, run and idle rules below, because its skill chooses the animation.
        bool isStunned = role.Components.OfType<EffectStunState>().Any(static stun => stun.exec), isActing = role.SkillFramesLeft() > 0;
        bool isVisible = IsVisible(role);

        Check(body.ActiveInTree == isVisible, isVisible ? "A visible role is shown" : "A hidden role isn't shown", Soon);

        Vector3 at = holder.Transform.Position, from = model.coord.toVector3(), to = model.nextCoord.toVector3();
        // The view glides from coord to nextCoord, so any point between them is right. Distance
        // ignores the height, which has its own rule below.
        Check(Distance(at, from, to) < 0.3f, "A role is drawn at its position", Soon, $"{at} instead of {to}");
        if (!isForced && !isSwimming && model.Alive) Check(MathF.Abs(at.Y - to.Y) < 0.15f, "A role stands on the ground", 20, $"{at.Y} instead of {to.Y}");
        Vector3 looks = body.Transform.Forward, facing = model.Facing.toVector3y0();
        // If both vectors have length 1, a product above 0.9 allows a deviation of about 25
        // degrees.
        if (!isForced && model.Alive) Check(Vector3.Dot(looks, facing) > 0.9f, "A role looks in its direction", 20, $"{looks} instead of {facing}");

        string state = animator.State()?.Name ?? "";
        // The order matters: death outranks stun, and stun outranks movement. A living role that
        // is forced or acting matches no branch, so its animation isn't judged.
        if (!model.Alive) Check(state is "Death_01" or "Swim_Death_01", "A dead role lies on the ground", Soon, state);
        else if (isStunned && !isForced && !isActing) Check(state == "Stun" || state.StartsWith("Hit"), "A stunned role staggers", 30, state);
        else if (!isStunned && !isForced && !isActing)
        {
            // Swimming comes first, because a role that moves through water must swim instead of
            // run.
            string expected = isSwimming ? "Swim" : model.IsMove() ? "Run" : "Idle";
            // These end by themselves. Death_03 is the animation for getting up, and passive skills may play attacks.
            bool isPassing = (state == "Death_03" || state.StartsWith("Hit") || state.StartsWith("Attack")) && animator.Time() < 1;
            // A passing animation excuses the role only while its time is below 1. If it stays at
            // its end for longer, the frames count towards the patience of 30.
            Check(state == expected || isPassing, $"The animation {expected} plays", 30, state);
        }
        // While a role is hidden, its effects aren't judged. The gap also ends any streak of
        // broken frames, since Expect continues a streak only from the frame directly before.
        if (isVisible) LookAtEffects();
        // This runs for hidden roles as well, because their display has to be hidden too.
        if (view.ui is { goUI: not null } ui && model.meta.ui_visible) LookAt(ui, isVisible, isForced);

        void LookAtEffects()
        {
            Check(view.GoGround!.Active == model.Alive, model.Alive ? "A living role has a ring" : "A dead role has no ring", Soon);
            bool runs = model.Alive && model.IsMove() && !isSwimming;
            if (!isForced) Check(IsPlaying(RoleGfxCommonType.Run) == runs, runs ? "A running role has dust" : "Other roles have no dust", 20);
            Check(IsPlaying(RoleGfxCommonType.Stun) == isStunned, isStunned ? "A stunned role has stars around its head" : "Other roles have no stars", Soon);
            // Only a working shine in pure white counts as blinking, so shines in other colors
            // don't break the rule.
            bool isProtected = model.GetReviveState() is RoleStateRevive { ProtectedFrames: > 0 }, blinks = view.shineState is { work: true, color: { R: 1, G: 1, B: 1 } };
            Check(blinks == isProtected, isProtected ? "A respawned role blinks while it is protected" : "Other roles don't blink", Soon);
            // Effect states without a gfx name drop out in OfType. An effect that can't be found
            // yields null, which passes because null differs from false. The rule breaks only if
            // the effect exists and none of its particle systems has a particle.
            foreach (string effect in role.Components.OfType<BaseEffectState>().Select(static effect => effect.MetaEffectState.gfx).OfType<string>())
                Check(view.gfx?.GetGfxPts(effect)?.Owner.Below<ParticleSystem>().Any(static part => part.Count > 0) != false, "An effect state is visible", Soon, effect);
            if (view.m_ChildStar is { } star) LookAtStar(star);
        }

        void LookAtStar(SceneObject star)
        {
            int power = model.StarPower, full = RoleModel.s_StarTransValue, nearlyFull = RoleModel.s_TopStarRotateValue;
            // A killed role keeps its star for a second.
            if (!model.Alive && model.HasState(StateType.Star)) return;
            // The star needs a living role outside the Hole state and at least s_TopStarShowValue
            // power. The glow and the sparks build on this, so a hidden star must have neither.
            bool isShown = model.Alive && !model.HasState(StateType.Hole) && power >= RoleModel.s_TopStarShowValue;
            Check(star.ActiveInTree == isShown, "A role with enough star power has a star above its head", Soon, $"{power}");
            Check(IsStarPlaying(TopStarGfxCommonType.Full) == (isShown && power >= full), "Only full stars glow", Soon, $"{power}");
            // Sparks end where the glow begins: at exactly s_StarTransValue the star must glow
            // without sparks.
            Check(IsStarPlaying(TopStarGfxCommonType.Rotate) == (isShown && power >= nearlyFull && power < full), "Only nearly full stars have sparks", Soon, $"{power}");
            float size = view.GoTopStar!.Transform.LocalScale.X;
            // The comparisons bind more tightly than the equality, so both sides must agree: below
            // s_TopStarRotateValue the scale must be under 0.999, and from there on it must not
            // be.
            if (isShown) Check(power < nearlyFull == size < 0.999f, "Only nearly full stars have their full size", Soon, $"{power}: {size}");
        }

        // A missing effect counts as not playing, so it satisfies the rules that expect none.
        bool IsPlaying(RoleGfxCommonType type) => view.gfx?.GetGfxPts(GameGfx.GetGfxRoleCommonName(type)) is { IsRunning: true, IsPlaying: true };

        bool IsStarPlaying(TopStarGfxCommonType type) =>
            view.gfx!.mapTopStarGfxStates.GetValueOrDefault(GameGfx.GetGfxTopStarCommonName(type))?.pts is { IsRunning: true, IsPlaying: true };

        void LookAt(RoleUI ui, bool isVisible, bool isForced)
        {
            // An invisible role loses its display for others, but the local player keeps their
            // own.
            bool isShown = model.Alive && isVisible && !model.HasState(StateType.Hole) && (!view.Invisible || role.IsPlayer());
            // A display counts as shown if hideY is 0; any other value means that it is hidden.
            if (!isForced) Check(ui.hideY == 0 == isShown, isShown ? "A visible role has a status display" : "Other roles have no status display", 20);
            if (!isShown) return;
            // The bar fills up gradually.
            if (ui.ui_slider_hp is { } hp) Check(MathF.Abs(hp.Value - Math.Clamp(100 * model.HpPercent, 3, 100)) < 0.5f, "The HP bar shows the HP", 60, $"{hp.Value} instead of {100 * model.HpPercent}");
            // A missing star component breaks this rule even if the power is low, because null
            // equals neither true nor false.
            Check(ui.ui_comp_star?.Owner.Active == model.StarPower >= RoleModel.s_StarTransValue, "A full star is counted", Soon);
            Check((ui.barType == RoleUI.BarType.Drown) == model.HasState(StateType.Drowning), "A bar shows how soon a role drowns", Soon);
            if (!role.IsPlayer()) return;
            for (int i = 0; i < model.MaxEnergy && i < ui.image_energy.Length; i++)
            {
                float cycle = model.meta.energy_recovery_cycle, fill = ui.image_energy[i]?.FillAmount ?? 0;
                // Cells before the current one are full and those after it are empty. With an
                // energy of 1, a recovery of 10 and a cycle of 40, the cells must show 1, 0.25 and
                // 0. The recovery state is read only for the cell that is filling, and has to
                // exist then.
                float expected = i < model.Energy ? 1 : i > model.Energy ? 0 : ((RoleStateRecovery)model.GetRecoveryState()!).GetEnergyRecoveryMod() / cycle;
                // There is no patience here. Instead the fill may be off by less than two steps of
                // the cycle, which is 0.05 for a cycle of 40. A missing image counts as empty.
                Check(MathF.Abs(fill - expected) < 2 / cycle, "The cells show the energy", 0, $"cell {i + 1} of {model.Energy}: {fill} instead of {expected}");
            }
        }

        // The rule text is part of the key in Expect. Where a text depends on the role's state, a
        // change of state therefore starts a new streak with its full patience.
        void Check(bool holds, string rule, int patience, string details = "") => Expect(holds, rule, role, patience, () => $"{role.name} ({role.id}) {details}");
    }

    /// <summary>Checks the line-up after the battle.</summary>
    public void LookAtLineUp()
    {
        // Expect recognizes successive frames by this counter, so it must advance once per
        // rendered frame here as it does in Look.
        Frames++;
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role.IsSummon() || role.view is not { GoView: { } body, animator.animator: { } animator } view) continue;
            Check(animator.State()?.Name is "Idle" or "Win", "Roles in the line-up stand or cheer", animator.State()?.Name);
            // The position is relative to the parent and must be exactly zero, while the body may
            // tilt by about 8 degrees.
            Check(body.Transform.LocalPosition == Vector3.Zero && body.Transform.Up.Y > 0.99f, "Roles in the line-up stand straight at their places", body.Transform.LocalPosition);
            Check(view.listRends.TrueForAll(static part => part.IsRunning), "Roles in the line-up are visible", null);

            void Check(bool holds, string rule, object? details) => Expect(holds, rule, role, 0, () => $"{role.name} ({role.id}) {details}");
        }
    }

    /// <summary>Whether the rules allow the local player to see a role.</summary>
    private static bool IsVisible(Role role) =>
        !role.model.Alive || SharesSight(role) || !role.model.meta.grass_invisible || role.model.GetGrassState() is not { isAlpha: true, isVisibleFromAttack: false } grass
        || SeesInto(grass.body!, grass.grassIndex);

    /// <summary>Whether a role is a teammate, or the local player has been eliminated and may see everything.</summary>
    private static bool SharesSight(Role role) => role.IsTeammate() || GameLogic.s_match.matchMeta.life_max > 0 && GameLogic.s_roles.player!.model.Life <= 0;

    /// <summary>Whether somebody whose sight the local player shares hides near a tuft of grass.</summary>
    private static bool SeesInto(GrassConfig_Fix patch, int tuft) => GameLogic.s_roles.All().Exists(role =>
        SharesSight(role) && role.model.GetGrassState() is { isAlpha: true } grass && grass.body == patch && grass.neighbors.ContainsKey(tuft));

    /// <summary>Returns the horizontal distance of a point from a line.</summary>
    internal static float Distance(Vector3 at, Vector3 from, Vector3 to)
    {
        at.Y = from.Y = to.Y = 0;
        Vector3 way = to - from;
        // The share is limited to the stretch between both ends, and a stretch of length zero
        // would otherwise divide by zero. From (0, 0) to (2, 0), the point (3, 1) has a share of 6
        // / 4, which becomes 1, so its distance is measured from the end and is about 1.41.
        float share = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(at - from, way) / way.LengthSquared(), 0, 1);
        return Vector3.Distance(at, from + way * share);
    }
}
