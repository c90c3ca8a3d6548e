using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A battle on the first map, played with keyboard, mouse and touches. The camera follows the role as in the game.</summary>
internal sealed class PlayedBattle : IDisposable
{
    private readonly GameRun _game = new();
    private readonly TestKeys _keys = new();
    private readonly HashSet<Key> _held = [];

    /// <summary>The player's delayed actions. The server receives them after the given logic frame.</summary>
    private readonly Queue<(int Frame, LockstepLockStepActionNotify Actions)> _sent = [];

    /// <param name="countsDown">Whether the battle stays in its countdown until <see cref="GameServer.StartSimulate"/> is called.</param>
    public PlayedBattle(string lineUp = "2p-1s-3s-2s", bool countsDown = false)
    {
        _game.Run($$"""
            require("UI.MainMenu").close()
            local Joysticks, icons = require "UI.Joysticks", {}
            for n = 1, 3 do icons[n] = Zorva.Engine.SceneObject("icon"):Add(Zorva.Engine.Picture) end
            require("Battle").start { match = 1, seed = 42, lineUp = "{{lineUp}}", run = {{(countsDown ? "function() Game.GameMain.s_gameServer:PushFrame() end" : "nil")}}, ready = function() Joysticks.attach(icons) ready = true end }
            """);
        _game.Until(() => _game.Get("ready") is true && (countsDown || GameLogic.s_logicFrame >= 5));
        Camera = new SceneObject("Camera").Add<Camera>();
        GameMain.s_cameraMain = Camera;
        CameraUtil.s_CameraAngleConst = 45;
        Look();
    }

    public Camera Camera { get; }
    public Role Player => GameLogic.s_roles.player!;
    public Role Enemy => GameLogic.s_roles.All().First(role => role.model.TeamID != Player.model.TeamID);
    public UIManager Ui => GameLogic.s_ui;

    private NullBackend Backend => _game.Backend;

    public void Dispose()
    {
        _keys.Dispose();
        _game.Dispose();
    }

    /// <summary>Delays the player's actions by a number of logic frames, as a slow connection would.</summary>
    public PlayedBattle Delay(int frames)
    {
        GameLogic.s_lockstep.simulation.send = notify =>
        {
            LockstepLockStepActionNotify copy = new();
            copy.actions.AddRange(notify.actions.Select(static action => Table.Action(action.type, [.. action.@params])));
            _sent.Enqueue((GameLogic.s_logicFrame + frames - 1, copy));
        };
        return this;
    }

    public PlayedBattle Frames(int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            Look();
            _game.Frames(1);
            while (_sent.TryPeek(out var next) && next.Frame <= GameLogic.s_logicFrame) GameMain.s_gameServer.PushActions(_sent.Dequeue().Actions);
            // Whether a press is a tap depends on its duration in real time.
            if (_held.Count > 0) Thread.Sleep(1);
        }
        return this;
    }

    /// <summary>Runs rendered frames until the given number of logic frames has passed.</summary>
    public PlayedBattle LogicFrames(int count)
    {
        int end = GameLogic.s_logicFrame + count;
        return Until(() => GameLogic.s_logicFrame >= end, $"logic frame {end} is reached");
    }

    /// <summary>Runs rendered frames until the condition is met.</summary>
    /// <param name="expected">What the condition means, for the error message. By default, its code.</param>
    public PlayedBattle Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string expected = "")
    {
        const int Seconds = 60;
        for (int frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 30 * Seconds, $"This didn't become true within {Seconds} seconds of the battle: {expected}");
            Frames();
        }
        return this;
    }

    public PlayedBattle Hold(params Key[] keys)
    {
        foreach (Key key in keys.Where(_held.Add)) Do(key, true);
        return this;
    }

    public PlayedBattle Free(params Key[] keys)
    {
        foreach (Key key in keys.Where(_held.Remove)) Do(key, false);
        return this;
    }

    /// <summary>Points the mouse at a position relative to the player's feet.</summary>
    public PlayedBattle Point(float x, float z, float height = 0)
    {
        Vector3 seen = Camera.WorldToScreen(Player.view!.GoHolder!.Transform.Position + new Vector3(x, height, z));
        Backend.Input.Add(new RawInput(RawInputKind.Move, 0, new Vector2(seen.X, seen.Y)));
        return this;
    }

    public void Resize(Vector2 window)
    {
        Backend.ScreenSize = window;
        Frames();
    }

    public void Touch(RawInputKind kind, int finger, Vector2 place) => Backend.Input.Add(new RawInput(kind, finger, place));

    private void Do(Key key, bool down) => Backend.Input.Add(key == Key.MouseLeft
        ? new RawInput(down ? RawInputKind.Press : RawInputKind.Release, 0, Controls.Pointer)
        : new RawInput(down ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)key));

    private void Look()
    {
        Vector3 role = Player.view!.GoHolder!.Transform.Position;
        Camera.Transform.Position = role + new Vector3(19, 32, -19);
        Camera.Transform.LookAt(role, Vector3.UnitY);
        Camera.FieldOfView = 16;
    }
}
