using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Game;
using Zorva.Desktop;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// Regenerates the screenshot in the README: plays battles between bots, finds the most eventful moment around the first role, and
/// renders it as that role's player would see it.
/// <c>dotnet run -c Release --project bench -- picture docs/battle.png [seed and logic frame]</c>
/// </summary>
internal sealed class BattleMoment : IFrameModule
{
    private const int Battles = 20, FirstFrame = 200, LastFrame = 1500;

    /// <summary>Square of the radius around the player in which everything is visible.</summary>
    private const int Sight = 25;

    /// <summary>Square of the minimum distance between roles, so that they don't hide each other.</summary>
    private const int Apart = 2;

    /// <summary>Number of logic frames for which a hit is visible.</summary>
    private const int HitFrames = 4;

    // Gives the player's role the settings of a bot, and disables hints. BotPlayer then adds the bot's behaviour.
    private const string Watch = """
        for _, hint in ipairs { 'Run', 'Fight', 'Carry', 'Collect' } do Zorva.Engine.Prefs.Set('Hint' .. hint, 1) end
        local Battle = require 'Battle'
        local start = Battle.start
        Battle.start = function(order)
          order.lineUp = order.lineUp:gsub('p', 'a')
          start(order)
          Game.GameMain.s_gameConfig.aiConfig.listRoleItems[0].roleType = Game.RoleType.Player
        end
        """;

    private readonly SteadyWindow _window;
    private readonly Action _save;
    private readonly int _frame;

    private BattleMoment(SteadyWindow window, int frame, Action save) => (_window, _frame, _save) = (window, frame, save);

    public ModulePhase Phase => ModulePhase.Gui;

    /// <summary>Renders the screenshot on a virtual display.</summary>
    /// <param name="moment">The battle's seed and the logic frame, or an empty string to find the best moment.</param>
    public static void Run(string file, string moment)
    {
        if (moment.Length == 0) moment = Find();
        using var display = new VirtualDisplay();
        using (var run = display.Start(Environment.ProcessPath!, $"picture-game \"{file}\" {moment}", usesAllCores: true))
        {
            StringBuilder said = new();
            run.OutputDataReceived += (_, e) => said.AppendLine(e.Data);
            run.BeginOutputReadLine();
            run.ErrorDataReceived += (_, _) => { };
            run.BeginErrorReadLine();
            if (!run.WaitForExit(TimeSpan.FromMinutes(2)))
            {
                run.Kill();
                throw new TimeoutException($"The battle never came to its picture. The game said:\n{said}");
            }
        }
        // Reduces the file to a third of its size. 256 colours are enough.
        using var smaller = display.Start("convert", $"\"{file}\" -colors 256 \"PNG8:{file}\"");
        smaller.WaitForExit();
    }

    public static void RunGame(string file, string seed, int frame)
    {
        file = Path.GetFullPath(file);
        var window = new Window("Battle", EngineOptions.DesignSize);
        var steady = new SteadyWindow(window);
        steady.Run(new BattleMoment(steady, frame, () => window.SaveScreenshot(file, Time.Frame)), Watch + ' ' + SteadyWindow.StarBattle(seed));
    }

    public void Run(float delta)
    {
        if (GameLogic.s_logicFrame == 0) return;
        if (GameLogic.s_roles.player is { model.ai: null } player) BotPlayer.TakeOver(player);
        Time.TargetFrameRate = int.MaxValue;
        _window.IsSteady = true;
        _window.IsDrawn = GameLogic.s_logicFrame >= _frame;
        if (_window.IsDrawn) _save();
    }

    /// <summary>Finds and prints the best moments of several battles. Returns the best one.</summary>
    private static string Find()
    {
        EngineLog.Output = TextWriter.Null;
        using GameRun game = new();
        Battle.Current.setup.withoutViews = true;
        game.Run(Watch);
        List<(int Score, int Seed, int Frame)> moments = [];
        for (int seed = 1; seed <= Battles; seed++)
        {
            game.Run($"require('Battle').start {{ match = 1, seed = {seed}, lineUp = '1p-2a-3g-1a-2g-3a', run = function() end }}");
            game.Until(GameMain.s_gameLogic.IsLogicEnable);
            BotPlayer.TakeOver(GameLogic.s_roles.player!);
            List<(int Frame, int Attacker, Role Victim)> blows = [];
            GameMain.s_eventManager.AddEventListener((int)EventMessageType.RoleDamageHP, about =>
            {
                if (about?.GetRole(EventKey.RoleID) is { } victim && about.TryGetInt(EventKey.RoleAttackerID, out int attacker)) blows.Add((GameLogic.s_logicFrame, attacker, victim));
            }, false);
            for (int frame = 1; frame <= LastFrame; frame++)
            {
                GameMain.s_gameServer.PushFrame();
                blows.RemoveAll(blow => blow.Frame <= GameLogic.s_logicFrame - HitFrames);
                if (frame >= FirstFrame) moments.Add((Score(blows), seed, GameLogic.s_logicFrame));
            }
            game.Run("require('Battle').leave()");
        }
        string[] best = [.. moments.OrderByDescending(moment => moment.Score).DistinctBy(moment => moment.Seed).Select(moment => $"{moment.Seed} {moment.Frame}").Take(5)];
        Console.WriteLine($"Battle and logic frame: {best[0]}. Other candidates: {string.Join(", ", best[1..])}");
        return best[0];
    }

    private static int Score(List<(int Frame, int Attacker, Role Victim)> blows)
    {
        List<Role> seen = [];
        Role player = GameLogic.s_roles.player!;
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++)
        {
            Role role = GameLogic.s_roles.GetByIndex(i)!;
            if (role.model.Hp > 0 && AreWithin(Sight, role, player) && !seen.Exists(other => AreWithin(Apart, role, other))) seen.Add(role);
        }
        // Skips moments in which the player's role is dead, or red all over because it has just been hit.
        if (player.model.Hp <= 0 || blows.Exists(blow => blow.Victim == player)) return 0;
        return seen.Sum(role => 2 + blows.Where(blow => blow.Victim == role).Select(blow => blow.Attacker == player.id ? 6 : 3).DefaultIfEmpty().Max());
    }

    private static bool AreWithin(int square, Role one, Role other) => FixVec3.DistanceSQ(one.model.coord, other.model.coord) < square;
}
