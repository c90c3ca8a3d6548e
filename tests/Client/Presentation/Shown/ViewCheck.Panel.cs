/*
 * Checks that the battle panel and the sounds agree with the state of the battle, and reports each
 * rule through `Expect`. `Begin` subscribes to damage events, which fill `_hit`. `LookAtPanel`
 * compares the open panel with the player's model, and `Listen` compares the recorded hits with
 * the sounds played, then empties both lists so that the next call only sees new ones.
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
    /// <summary>The roles that have been hit since the last rendered frame.</summary>
    private readonly List<Role> _hit = [];
    /// <summary>
    /// The camera position at the previous call of `Listen`, used to detect jumps.
    /// </summary>
    private Vector3 _camera;

    /// <summary>Call this after loading a battle.</summary>
    public void Begin(string battle)
    {
        Battle = battle;
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleDamageHP, context =>
        {
            // Damage from poison and drowning is left out, because no hit sound is expected for
            // it.
            if ((HurtType)context!.GetInt(EventKey.RoleHurtType) is not (HurtType.Poison or HurtType.Drowning)) _hit.Add(context.GetRole(EventKey.RoleID)!);
        }, false);
    }

    private void LookAtPanel(Role player)
    {
        const string Panel = "BattlePanel";
        // The panel updates most of its parts four times per second.
        const int Later = 20;
        if (!GameRun.Shows(Panel)) return;
        RoleModel model = player.model;
        // A `life_max` of 0 or less means unlimited lives. With a limit, a dead player whose
        // `Life` is 0 does not respawn, so the panel must stay closed.
        bool respawns = !model.Alive && (model.Life > 0 || GameLogic.s_match.matchMeta.life_max <= 0);
        Expect(GameRun.Shows(Panel, "dead") == respawns, "The death panel is open until the player respawns", player, Later, () => "");
        Expect(!GameRun.Shows(Panel, "dead") || !GameRun.Shows(Panel, "hint"), "The death panel replaces the hint", player, 0, () => "");
        if (GameLogic.s_match.GetStarMode(false) is { } mode)
        {
            Expect(GameRun.Shows(Panel, "way_home") == model.EnableStarSkill, "A sign points home while the player carries a full star", player, Later, () => "");
            string score = $"{GameRun.Text(Panel, "own")} {GameRun.Text(Panel, "others")}", expected = $"{mode.mainTeam.TotalStar}/{mode.enemyTeam.TotalStar}/";
            // Only the numbers before the slashes are compared: "3/10" and "1/10" become "3/1/".
            Expect(score.Split(' ') is [{ } own, { } others] && expected == $"{own.Split('/')[0]}/{others.Split('/')[0]}/", "The panel shows the score", player, Later, () => score);
        }
        for (int slot = 0; slot < 3; slot++)
        {
            if (player.skills[slot] is not { meta: not null } skill || !GameRun.Shows(Panel, $"cover{slot + 1}")) continue;
            float left = skill.GetSkillCDPercent(), shown = GameRun.Part(Panel, $"cover{slot + 1}")!.Get<Sprite>()!.FillAmount;
            // Allows a difference of two units of cooldown: 0.05 for a cooldown of 40. `Math.Max`
            // prevents a division by zero.
            Expect(MathF.Abs(shown - left) <= 2f / Math.Max(skill.skillRealCD, 1), "A button shows how soon its skill is ready", skill, Soon, () => $"skill {slot + 1}: {shown} instead of {left}");
        }
    }

    private void Listen()
    {
        List<SilentSound> sounds = ((NullBackend)EngineLoop.Current!.Backend).Sounds;
        // The camera of a player who only watches can jump to a role that was off-screen when it was hit.
        Vector3 camera = Camera.Main!.Transform.Position;
        bool hasJumped = Vector3.Distance(camera, _camera) > 2;
        _camera = camera;
        foreach (Role role in _hit)
        {
            if (hasJumped || role.view?.GoHolder is not { } holder || !IsVisible(role)) continue;
            Vector3 seen = Camera.Main!.WorldToScreen(holder.Transform.Position);
            Vector2 border = new(50), place = new(seen.X, seen.Y);
            // Clamping leaves a point unchanged only if it is inside the border: an X of 40
            // becomes 50, so that role counts as off-screen. A Z of 0 or less is not in front of
            // the camera.
            bool isOnScreen = seen.Z > 0 && Vector2.Clamp(place, border, Device.ScreenSize - border) == place;
            // One matching sound is enough for all roles hit in the same frame.
            Expect(!isOnScreen || sounds.Any(static sound => sound.Clip.Name is "Hit" or "Hurt"), "Hits on visible roles can be heard", role, 0, () => role.name);
        }
        _hit.Clear();
        sounds.Clear();
    }
}
