using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// Measures how responsive battles are over connections of different quality: how smoothly the player's role moves, and how long it
/// takes until a key press is visible. Runs in real time at 60 rendered frames per second, and needs an otherwise idle machine.
/// <c>dotnet run -c Release --project bench -- feel [seconds per connection] [part of the connections' names]</c>
/// </summary>
internal sealed class BattleFeel : IDisposable
{
    /// <summary>Slightly longer than 1/60 s, as on most screens, so that rendered frames drift relative to logic frames.</summary>
    private const double FrameTime = 1 / 59.9;

    /// <summary>Number of consecutive rendered frames without movement that count as a stall: over 150 ms.</summary>
    private const int Stall = 10;

    /// <summary>Seconds from the start of a one-second interruption until logic frames arrive again.</summary>
    private const double Silence = 1.1;

    private const int Presses = 40;

    /// <summary>
    /// The simulated connections. Interval is the number of seconds between two interruptions, or 0 for none. Each interruption lasts
    /// one second, and only the next second is measured.
    /// </summary>
    private static readonly (string Name, string Join, int Interval, string[] Commands)[] s_lines =
    [
        ("alone", "", 0, []),
        ("perfect, UDP", "udp", 0, []),
        ("perfect, TCP", "tcp", 0, []),
        ("after a second of silence, UDP", "udp", 6, []),
        ("after a second of silence, TCP", "tcp", 6, []),
        // The delays are one-way. On these two connections, a round trip takes almost a whole logic frame (67 ms), so input arrives either
        // just in time or too late.
        ("22 to 27 ms, UDP", "udp", 0, ["delay 22 5"]),
        ("26 to 31 ms, UDP", "udp", 0, ["delay 26 5"]),
        ("50 to 100 ms, UDP", "udp", 0, ["delay 50 50"]),
        ("50 to 100 ms, TCP", "tcp", 0, ["delay 50 50"]),
        ("50 to 100 ms, 2 % lost, UDP", "udp", 0, ["delay 50 50", "loss 2"]),
    ];

    private static readonly Key[] s_ways = [Key.W, Key.D, Key.S, Key.A];

    private readonly GameRun _game = new();
    private readonly Random _random = new(1);

    /// <summary>The role's movement in each rendered frame, relative to the distance that it should move.</summary>
    private readonly List<float> _ways = [];
    private double _next, _last;
    private FixVec3 _step;
    private int _still, _standstills;

    /// <summary>Number of logic frames in which a movement key was held, and number of those in which the role didn't move.</summary>
    private int _held, _stopped;
    private bool _counts;

    public static void Run(string[] arguments)
    {
        double seconds = arguments.Length > 0 ? double.Parse(arguments[0], CultureInfo.InvariantCulture) : 60;
        string only = string.Join(' ', arguments.Skip(1));
        EngineLog.Output = TextWriter.Null;
        Console.WriteLine("Connection                         still %   jumps %   stalls per minute      stopped logic frames %   press to rendered frame, ms  release to stop, ms");
        using BattleFeel feel = new();
        foreach ((string name, string join, int interval, string[] commands) in s_lines)
        {
            if (!name.Contains(only)) continue;
            using RelayRun? relay = join == "" ? null : new("--players 1 --bots 0");
            feel.Begin(join, relay);
            Array.ForEach(commands, command => relay!.Do(command));
            (double press, double release) = feel.Tap();
            feel.RunAbout(seconds, interval, () => relay!.Do("mute Guest 1"));
            feel.Print(name, press, release);
            feel.Leave();
        }
    }

    public void Dispose() => _game.Dispose();

    private static double Clock => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private static Vector3 Place => GameLogic.s_roles.player!.view!.GoHolder!.Transform.Position;

    private void Begin(string join, RelayRun? relay)
    {
        // Offline battles use the time as their seed, so replace it with a constant.
        if (relay == null) _game.Run("os.time = function() return 1 end require('UI.MainMenu').close() require('Play').start('stars')");
        else
        {
            StartOptions.join = join;
            _game.Join(relay.Address);
        }
        _game.Until(static () => GameLogic.s_logicFrame > 0);
        GameLogic.s_lockstep.simulation.send += CountStop;
        _last = _next = Clock;
        while (!GameMain.s_gameLogic.HasPreOver()) Show();
    }

    private void Leave()
    {
        _game.Leave();
        _game.UntilMenu();
    }

    private void Hold(Key key, bool isDown) =>
        ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(isDown ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)key));

    /// <summary>Waits until the next rendered frame is due, and processes it.</summary>
    /// <returns>The distance that the role moved in this frame.</returns>
    private float Show()
    {
        _next = Math.Max(_next + FrameTime, Clock);
        while (_next - Clock is var left and > 0)
        {
            if (left > 0.002) Thread.Sleep(1);
        }
        double now = Clock, time = now - _last;
        _last = now;
        Vector3 from = Place;
        int frame = GameLogic.s_logicFrame;
        _game.Loop.Step((float)time);
        float way = (Place - from).Length();

        WorldObjectModel model = GameLogic.s_roles.player!.model;
        FixVec3 step = model.nextCoord - model.coord;
        float pace = step.toVector3().Length() * GameConst.logicFramesPerSecond;
        // Only counts frames in which the role keeps moving in the same direction without obstacles.
        if (_counts && step == _step && pace > 1) Count(way / (float)(pace * time));
        else _still = 0;
        if (GameLogic.s_logicFrame != frame) _step = step;
        return way;
    }

    private void Count(float way)
    {
        _ways.Add(way);
        _still = IsStill(way) ? _still + 1 : 0;
        if (_still == Stall) _standstills++;
    }

    private static bool IsStill(float way) => way < 0.1f;

    /// <summary>
    /// Counts the logic frames in which a movement key is held, and those of them in which the role stands still. Called after the client
    /// has sent its actions.
    /// </summary>
    private void CountStop(LockstepLockStepActionNotify notify)
    {
        RoleModel model = GameLogic.s_roles.player!.model;
        if (!_counts || !model.EnableReceiveLeftJoystickOperation || !notify.actions.Exists(static action => action.type == ActionType.Move)) return;
        _held++;
        if (model.Angle < 0) _stopped++;
    }

    /// <summary>
    /// Taps movement keys. Returns the median time from a press until the role moves, and the average time from a release until it
    /// stops, both in milliseconds.
    /// </summary>
    private (double Press, double Release) Tap()
    {
        const double Longest = 2;
        List<double> presses = [], releases = [];
        for (int i = 0; i < Presses; i++)
        {
            double start = Clock;
            Hold(s_ways[i % 4], true);
            while (Show() < 0.01f && Clock < start + Longest) { }
            presses.Add((Clock - start) * 1000);
            for (int frames = _random.Next(10, 20); frames > 0; frames--) Show();
            double release = Clock, last = release;
            Hold(s_ways[i % 4], false);
            for (int frames = _random.Next(40, 60); frames > 0; frames--)
            {
                if (Show() > 0.01f) last = Clock;
            }
            releases.Add((last - release) * 1000);
        }
        return (presses.Order().ElementAt(Presses / 2), releases.Average());
    }

    /// <param name="interval">Seconds between two interruptions of the connection, or 0 for none.</param>
    private void RunAbout(double seconds, int interval, Action silence)
    {
        _ways.Clear();
        _standstills = _held = _stopped = 0;
        double start = Clock, next = interval > 0 ? start + interval : double.MaxValue, last = double.MinValue;
        for (int frame = 0; Clock < start + seconds; frame++)
        {
            if (frame % 90 == 0)
            {
                Hold(s_ways[frame / 90 % 4], false);
                Hold(s_ways[(frame / 90 + 1) % 4], true);
            }
            if (Clock > next)
            {
                silence();
                last = next;
                next += interval;
            }
            // Skip the first second, because the role only starts to move after a round trip. If there are interruptions, only measure one
            // second after each.
            _counts = interval == 0 ? Clock > start + 1 : Clock - last is > Silence and < Silence + 1;
            Show();
        }
        _counts = false;
        Array.ForEach(s_ways, way => Hold(way, false));
    }

    private void Print(string line, double press, double release)
    {
        float twice = _ways.Average() * 2;
        double minutes = _ways.Count * FrameTime / 60;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{line,-34} {Share(IsStill),7:0.0} {Share(way => way > twice),9:0.0} {_standstills / minutes,22:0.0} {100.0 * _stopped / _held,24:0.0} {press,27:0} {release,26:0}"));
    }

    private double Share(Predicate<float> isSo) => 100.0 * _ways.FindAll(isSo).Count / _ways.Count;
}
