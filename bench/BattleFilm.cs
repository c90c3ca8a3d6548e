using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Desktop;
using Zorva.Engine;

/// <summary>
/// Records a battle as its player sees it, then the results and the first seconds of the replay: five screenshots per second, and sheets
/// of nine. A <see cref="SimplePlayer"/> plays with the keyboard and the mouse. The line-up has the same format as in Play.lua.
/// <c>dotnet run -c Release --project bench -- film FOLDER MATCH SEED [line-up]</c>
/// </summary>
internal sealed class BattleFilm : IFrameModule
{
    // In rendered frames, of which there are 60 per second: the time between two screenshots, how long the player holds the button of a
    // skill, and the time between two attempts to choose "Keep watching".
    private const int Interval = 12, Hold = 16, Patience = 120;

    // In rendered frames since the results opened: the click on "Watch replay", and the end of the film.
    private const int Watch = 660, End = 1500;

    private static readonly Key[] s_ways = [Key.D, Key.W, Key.A, Key.S];

    private readonly string _folder;
    private readonly Window _window = new("Film", EngineOptions.DesignSize);
    private readonly SteadyWindow _clock;
    private readonly SimplePlayer _player = new();
    private readonly bool[] _isHeld = new bool[s_ways.Length];
    private int _results, _press = -Patience;

    /// <summary>The slot of the skill whose button is held, or -1.</summary>
    private int _skill = -1;
    private Vector2 _pointer;

    private BattleFilm(string folder)
    {
        _folder = folder;
        _clock = new SteadyWindow(_window) { Player = Play };
    }

    public ModulePhase Phase => ModulePhase.Gui;

    public static void Run(string[] arguments)
    {
        arguments[0] = Directory.CreateDirectory(arguments[0]).FullName;
        SteadyWindow.Start("Film", arguments, "film-battle");
        if (Environment.ExitCode != 0) return;
        // Each sheet is made on its own, because all screenshots of a long battle don't fit into the memory that ImageMagick may use.
        int sheet = 0;
        foreach (string[] screenshots in Directory.GetFiles(arguments[0], "*.png").Order().Chunk(9))
        {
            using Process tool = Process.Start("montage", [.. screenshots.Select(file => file + "[520x]"), "-tile", "3x3", "-geometry", "+2+2", "-background", "black", $"{arguments[0]}/sheet{sheet++:000}.jpg"]);
            tool.WaitForExit();
        }
        Console.WriteLine($"The film is in {arguments[0]}. The names of its screenshots are the time in seconds and the logic frame.");
    }

    public static void RunGame(string[] arguments)
    {
        int seed = int.Parse(arguments[2], CultureInfo.InvariantCulture);
        string lineUp = arguments.Length > 3 ? $"kind.lineUp = '{arguments[3]}'" : $"Zorva.Engine.Prefs.Set('Skin', Play.skins()[{seed} % #Play.skins() + 1])";
        BattleFilm film = new(arguments[0]);
        film._clock.Run(film, $$"""
            local Play = require 'Play'
            for name, kind in pairs(Play.KINDS) do
              if kind.match == {{arguments[1]}} then
                {{lineUp}}
                os.time = function() return {{seed}} end
                require('UI.MainMenu').close()
                return Play.start(name)
              end
            end
            Zorva.Engine.EngineLoop.Current:Quit()
            """);
        if (film._results > 0) return;
        Console.WriteLine($"Film: The menu has no battle of match {arguments[1]}.");
        Environment.ExitCode = 1;
    }

    public void Run(float delta)
    {
        Time.TargetFrameRate = int.MaxValue;
        _clock.IsSteady |= IsOpen("BattlePanel");
        if (!_clock.IsSteady) return;
        if (_results == 0 && IsOpen("Results")) _results = _clock.Drawn;
        if (_results > 0 && _clock.Drawn > _results + End) EngineLoop.Current!.Quit();
        _clock.IsDrawn = _clock.Drawn % Interval == 0;
        if (!_clock.IsDrawn) return;
        string name = string.Create(CultureInfo.InvariantCulture, $"{_clock.Drawn / 60f:000.0}_{GameLogic.s_logicFrame:0000}.png");
        _window.SaveScreenshot(Path.Combine(_folder, name), Time.Frame, closes: false);
    }

    private static bool IsOpen(string screen) => Scene.Find("UIRoot/" + screen).Exists();

    private void Play(List<RawInput> events, int frame)
    {
        if (_results > 0)
        {
            // The first button is "Play again", the second one "Watch replay".
            if (frame == _results + Watch) Tap(events, Key.Right);
            if (frame == _results + Watch + 2) Tap(events, Key.Enter);
        }
        else if (frame >= _press + Patience && IsOpen("BattleMenu"))
        {
            _press = frame;
            Tap(events, Key.Enter);
        }
        else if (GameLogic.s_roles.player is { model.Alive: true } role)
        {
            (FixVec3? next, Role? enemy, int skill) = _player.Decide(role);
            Steer(events, next - role.model.nextCoord);
            Attack(events, frame, enemy, skill);
        }
    }

    private static void Tap(List<RawInput> events, Key key) => events.AddRange([new(RawInputKind.KeyDown, (int)key), new(RawInputKind.KeyUp, (int)key)]);

    /// <summary>Holds the movement keys whose combined direction is closest to the given one.</summary>
    private void Steer(List<RawInput> events, FixVec3? way)
    {
        // In steps of 45 degrees, counterclockwise from the right.
        int? direction = way is { } vector ? (MathUtil.FixVector3toAngle(vector) - CameraUtil.s_CameraAngleConst + 720 + 22) % 360 / 45 : null;
        for (int i = 0; i < s_ways.Length; i++)
        {
            bool holds = direction is { } step && (step - 2 * i + 9) % 8 <= 2;
            if (holds != _isHeld[i]) events.Add(new RawInput(holds ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)s_ways[i]));
            _isHeld[i] = holds;
        }
    }

    /// <summary>Points the mouse at the enemy, and uses a skill. Holds its button for a moment, so that the film shows how to aim.</summary>
    private void Attack(List<RawInput> events, int frame, Role? enemy, int skill)
    {
        // The battle's camera is already disabled in the last rendered frame.
        if (enemy?.view?.GoHolder is { } holder && Camera.Main?.WorldToScreen(holder.Transform.Position) is { } place) _pointer = new(place.X, place.Y);
        events.Add(new RawInput(RawInputKind.Move, 0, _pointer));
        bool isHeld = _skill >= 0;
        if (isHeld ? frame < _press + Hold : enemy == null || skill < 0) return;
        if (!isHeld) (_skill, _press) = (skill, frame);
        events.Add(_skill == 0
            ? new RawInput(isHeld ? RawInputKind.Release : RawInputKind.Press, 0, _pointer)
            : new RawInput(isHeld ? RawInputKind.KeyUp : RawInputKind.KeyDown, (int)(_skill == 1 ? Key.MouseRight : Key.Space)));
        if (isHeld) _skill = -1;
    }
}
