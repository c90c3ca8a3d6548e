using System;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// How often the Archer's Shot hits an enemy 2 to 5.5 units away, with the mouse pointer on the enemy's feet, chest or face. A few
/// shots are blocked by boxes and walls.
/// <c>dotnet run -c Release --project bench -- pointing</c>
/// </summary>
internal sealed class Pointing : IDisposable
{
    private const int Distances = 8, Directions = 8;

    private static readonly (string Name, float Height)[] s_targets = [("feet", 0), ("chest", 0.5f), ("face", 1)];

    private readonly GameRun _game = new();

    private static Role Player => GameLogic.s_roles.player!;

    private NullBackend Backend => (NullBackend)_game.Loop.Backend;

    public static void Run()
    {
        EngineLog.Output = TextWriter.Null;
        using Pointing pointing = new();
        pointing.Begin();
        foreach ((string name, float height) in s_targets)
        {
            int hits = Enumerable.Range(0, Distances * Directions).Count(shot => pointing.Hits(shot, height));
            Console.WriteLine($"Pointer on the {name}: {hits} of {Distances * Directions} shots hit");
        }
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Starts a battle in which all other roles stand still.</summary>
    private void Begin()
    {
        _game.Run("""
            require('UI.MainMenu').close()
            require('Play').fight({ match = 1, seed = 1, lineUp = '2p-1s-1s-1s-2s-3s' }, function() end, function() end)
            """);
        _game.Until(static () => GameMain.s_gameLogic.IsLogicEnable() && GameMain.s_gameLogic.HasPreOver());
        GameLogic.s_match.GetStarMode(false)!.frameMatch = GameLogic.LastFrame;
    }

    private bool Hits(int shot, float height)
    {
        // Alternates between three roles, which have different shapes.
        Role victim = GameLogic.s_roles.Get(4 + shot % 3)!;
        FixVec3 home = victim.model.coord;
        Place(Player, 16.5f, 9);
        (float sin, float cos) = MathF.SinCos((shot % Directions + 0.5f) * MathF.Tau / Directions);
        float distance = 2 + 0.5f * (shot / Directions);
        Place(victim, 16.5f + cos * distance, 9 + sin * distance);
        victim.model.Hp = victim.model.MaxHP;
        // Waits until the camera has followed the player.
        _game.Frames(30);

        Vector3 seen = Camera.Main!.WorldToScreen(victim.view!.GoHolder!.Transform.Position + new Vector3(0, height, 0));
        Vector2 pointer = new(seen.X, seen.Y);
        Backend.Input.AddRange([new(RawInputKind.Move, 0, pointer), new(RawInputKind.Press, 0, pointer)]);
        _game.Frames(3);
        Backend.Input.Add(new(RawInputKind.Release, 0, pointer));
        _game.Frames(30);
        bool isHit = victim.model.Hp < victim.model.MaxHP;
        victim.ChangePos(home);
        return isHit;
    }

    private static void Place(Role role, float x, float z) => role.ChangePos(new FixVec3(Fix.Ratio((int)(x * 100), 100), 0, Fix.Ratio((int)(z * 100), 100)));
}
