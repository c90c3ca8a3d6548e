using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>
/// Plays the real game, whatever its content is. <see cref="RealContentTests"/> checks its files. Most other tests use the
/// <see cref="TestGame"/>.
/// </summary>
public sealed class RealGameTests : IDisposable
{
    /// <summary>Battles that are still undecided after this many logic frames (two minutes) are ended by the test.</summary>
    private const int LongEnough = 1800;

    private readonly GameRun _game = new(TestGame.Project);
    private readonly List<string> _errors = [];

    public RealGameTests()
    {
        EngineLog.Written += Note;
        _game.Run($$"""
            local Signals, GameLogic = require('Signals'), Game.GameLogic
            Signals.on('BattleOver', function() over = true end)
            -- Only changes the HP during logic frames, because mods may react with further changes.
            Signals.on('SimulateFinish', function()
              -- Keeps the player alive, because a battle without friends pauses when the player is out.
              GameLogic.s_roles.player:AddHP(10000)
              if GameLogic.s_logicFrame < {{LongEnough}} then return end
              local stars = GameLogic.s_match:GetStarMode(false)
              if stars then stars.frameMatch = 0 return end
              for i = 0, GameLogic.s_roles.RoleCount - 1 do
                local role = GameLogic.s_roles:GetByIndex(i)
                if role.model.Alive and not role:IsPlayer() then return role:AddHP(-100000) end
              end
            end)
            """);
    }

    public void Dispose()
    {
        EngineLog.Written -= Note;
        _game.Dispose();
    }

    private void Note(LogKind kind, string text, object? context)
    {
        if (kind is LogKind.Error or LogKind.Exception) _errors.Add(text);
    }

    [Fact]
    public void Every_battle_in_the_menu_can_be_played_to_its_end()
    {
        int battles = 0;
        foreach (string entry in _game.BattlesInMenu().Select(static path => path[^1].Name))
        {
            Assert.True(GameRun.Shows("BattlePanel"), $"{entry}: {GameRun.Reason}");
            battles++;
            _game.Run("over = false");
            // The first logic frame runs before the countdown.
            _game.Until(static () => GameLogic.s_logicFrame > 1);
            Move();
            UseSkill();
            Finish();
            // The results appear one after another.
            _game.Frames(300);
        }
        Assert.True(battles > 0, "No entry of the menu starts a battle.");
        Assert.True(_errors.Count == 0, string.Join('\n', _errors));
    }

    /// <summary>Drags the joystick in a circle until the player's role runs, because there may be an obstacle next to it.</summary>
    private void Move()
    {
        UIJoystick_Move joystick = GameLogic.s_ui.uiJoystick_Move!;
        FixVec3 start = GameLogic.s_roles.player!.model.coord;
        Touch(RawInputKind.Press, joystick.AreaCenter);
        _game.Frames(1);
        float angle = 0;
        _game.Until(() =>
        {
            (float sin, float cos) = MathF.SinCos(angle += 0.02f);
            Touch(RawInputKind.Move, joystick.AreaCenter + new Vector2(cos, sin) * 100 * DesignSpace.Scale);
            return GameLogic.s_roles.player!.model.coord != start;
        });
        Touch(RawInputKind.Release, joystick.AreaCenter);
    }

    private void UseSkill()
    {
        bool isUsed = false;
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_1_Use, context => isUsed |= context!.GetInt(EventKey.RoleID) == GameLogic.s_roles.playerId, false);
        UIJoystick_Skill joystick = GameLogic.s_ui.uiJoystick_Skill1!;
        _game.Until(() =>
        {
            Touch(joystick.joystick_KeyDown ? RawInputKind.Release : RawInputKind.Press, joystick.AreaCenter);
            return isUsed;
        });
        Touch(RawInputKind.Release, joystick.AreaCenter);
    }

    private void Touch(RawInputKind kind, Vector2 place)
    {
        // Lower numbers are mouse buttons.
        const int Finger = 5;
        _game.Backend.Input.Add(new RawInput(kind, Finger, place));
    }

    /// <summary>Lets the bots fight until the battle is decided.</summary>
    private void Finish() =>
        Patience.Until(() => _game.Get("over") is true, () => _game.Loop.Step(1 / 10f), () => $"The battle isn't over after {GameLogic.s_logicFrame} logic frames.");
}
