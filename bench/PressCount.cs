/*
 * Plays a battle with each selected skin, first all offline, then all through a relay, and adds
 * the outcome of each row in s_rows to a Count. The rows put raw input into the null backend and
 * let game time pass only through Frame, while the listeners from the constructor record triggered
 * skills in _triggered. Each try starts with Prepare, which clears that list and picks the
 * direction in which Frame keeps the pointer. Begin has to run before the rows, because Prepare
 * and Frame need the player's role in a running battle.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Threading;
using Game;
using QVEngine.LuaType;
using Zorva.Engine;
using Zorva.Tests;

/// <summary>
/// Simulates players who press several mouse buttons and keys at once, and counts how many presses trigger a skill, offline and over a
/// connection with latency and jitter. Online battles run in real time.
/// <c>dotnet run -c Release --project bench -- presses [presses of each kind] [only this role]</c>
/// </summary>
internal sealed class PressCount : IDisposable
{
    private const double FrameTime = 1 / 60.0;

    /// <summary>Seconds after which a press counts as ignored.</summary>
    private const double Longest = 3;

    /// <summary>
    /// Seconds for which Attack holds the left button. The text of the last row repeats the number,
    /// so change both.
    /// </summary>
    private const double AttackTime = 20;

    private static readonly Key[] s_keys = [Key.MouseLeft, Key.MouseRight, Key.Space];
    private static readonly double[] s_taps = [0.05, 0.1, 0.2, 0.3], s_gaps = [0, 0.05, 0.1];

    private static readonly (string Name, Action<PressCount, Count, int> Run)[] s_rows =
    [
        ("left held, another skill tapped for 50 to 300 ms: it triggers", static (player, count, presses) => player.TapOthers(count, presses)),
        ("two skills tapped within 100 ms: both trigger", static (player, count, presses) => player.TapPairs(count, presses)),
        ("left held, another skill held for a second: it triggers on release, where aimed", static (player, count, presses) => player.AimOthers(count, presses)),
        ("attacks in 20 seconds with left held, and how many the cooldown allows", static (player, count, _) => player.Attack(count)),
    ];

    private readonly GameRun _game = new();
    private readonly Random _random = new(1);

    /// <summary>Slots and directions of the skills that were triggered since <see cref="Prepare"/>.</summary>
    private readonly List<(int Slot, int Direction)> _triggered = [];

    private bool _isOnline;
    /// <summary>
    /// _next is the time on Clock at which the next frame is due, in seconds; _direction is in
    /// whole degrees from 0 to 359.
    /// </summary>
    private double _next, _direction;

    private PressCount()
    {
        for (int i = 0; i < s_keys.Length; i++)
        {
            // The lambdas share the loop variable, so without this copy each listener would report
            // slot 3, its value after the loop.
            int slot = i;
            EventMessageType use = EventMessageType.Skill_1_Use + slot * EventMessage.EventsPerSkill;
            GameMain.s_eventManager.AddEventListener(use, about => OnUse(slot, use, about!), false);
        }
    }

    private sealed class Count
    {
        public int Good, All;

        public void Add(bool isGood) => (Good, All) = (Good + (isGood ? 1 : 0), All + 1);
    }

    private static Role Player => GameLogic.s_roles.player!;

    public static void Run(string[] arguments)
    {
        int presses = arguments.Length > 0 ? int.Parse(arguments[0], CultureInfo.InvariantCulture) : 30;
        EngineLog.Output = TextWriter.Null;
        using PressCount player = new();
        Count[] alone = player.Play(presses, arguments.ElementAtOrDefault(1), isOnline: false);
        Count[] online = player.Play(presses, arguments.ElementAtOrDefault(1), isOnline: true);
        Console.WriteLine($"{"",-82}{"offline",14}{"50 to 100 ms",16}");
        for (int i = 0; i < s_rows.Length; i++)
            Console.WriteLine($"{s_rows[i].Name,-82}{$"{alone[i].Good} of {alone[i].All}",14}{$"{online[i].Good} of {online[i].All}",16}");
    }

    public void Dispose() => _game.Dispose();

    private Count[] Play(int presses, string? only, bool isOnline)
    {
        Count[] counts = [.. s_rows.Select(static _ => new Count())];
        foreach (SkinMeta skin in GameMain.s_gameConfig.skinMetas.All().Where(skin => skin.role_meta!.skill.Count > 0 && (only ?? skin.name) == skin.name).ToList())
        {
            using RelayRun? relay = isOnline ? new("--players 1 --bots 0") : null;
            Begin(skin.id, relay);
            for (int i = 0; i < s_rows.Length; i++) s_rows[i].Run(this, counts[i], presses);
            _game.Leave();
            _game.UntilMenu();
        }
        return counts;
    }

    private void Begin(int skin, RelayRun? relay)
    {
        (_isOnline, _next) = (relay != null, Clock);
        if (relay == null) _game.Run($"require('Play').fight({{ match = 1, seed = 1, lineUp = '{skin}p' }}, function() end, function() end)");
        else
        {
            Prefs.Set("Skin", skin);
            StartOptions.join = "udp";
            _game.Join(relay.Address);
        }
        _game.Until(static () => GameLogic.s_logicFrame > 0);
        while (!GameMain.s_gameLogic.HasPreOver()) Frame();
        // Comes after joining, so that the delay affects the presses but not the connection setup.
        relay?.Do("delay 50 50");
        ((StarMode)GameLogic.s_match.mode).frameMatch = GameLogic.LastFrame;
    }

    /// <summary>Called when the request to use a skill returns from the server, before the skill is triggered or rejected.</summary>
    private void OnUse(int slot, EventMessageType use, ObjectDictionary about)
    {
        // The event alone doesn't prove a trigger, because the skill can still be rejected, so
        // only uses that are ready and allowed are recorded.
        Player.skills[slot]!.CanTrigger((int)use, out bool isReady, out bool isAllowed);
        if (isReady && isAllowed) _triggered.Add((slot, about.GetInt(EventKey.SkillDir, -1)));
    }

    private void TapOthers(Count count, int presses)
    {
        Hold(0, true);
        for (int i = 0; i < presses * s_taps.Length * 2; i++)
        {
            // Both skills get each tap length in turn: i = 5 taps slot 2 for s_taps[2], 200 ms.
            int slot = 1 + i % 2;
            Prepare();
            Tap(slot, s_taps[i / 2 % s_taps.Length]);
            count.Add(Until(() => Has(slot)));
        }
        Hold(0, false);
    }

    private void TapPairs(Count count, int presses)
    {
        for (int i = 0; i < presses * s_gaps.Length * 6; i++)
        {
            // Six successive values of i give the six ordered pairs of different slots, then the
            // gap changes. For i = 16, first is 1, second is (1 + 1 + 1) % 3 = 0 and the gap is
            // s_gaps[2], 100 ms.
            int first = i % 3, second = (first + 1 + i / 3 % 2) % 3;
            Prepare();
            Hold(first, true);
            // A gap of 0 runs no frame, so both presses reach the game in the same step.
            Wait(s_gaps[i / 6 % s_gaps.Length]);
            Tap(second, 0.05);
            Hold(first, false);
            count.Add(Until(() => Has(first) && Has(second)));
        }
    }

    private void AimOthers(Count count, int presses)
    {
        Hold(0, true);
        for (int i = 0; i < presses * 2; i++)
        {
            int slot = 1 + i % 2;
            Prepare();
            Hold(slot, true);
            Wait(1);
            bool isEarly = Has(slot);
            Hold(slot, false);
            // Until comes first, so that Find runs only once the slot is in the list; for a
            // missing slot it would return (0, 0).
            count.Add(Until(() => Has(slot)) && !isEarly && IsWhereAimed(_triggered.Find(use => use.Slot == slot)));
        }
        Hold(0, false);
    }

    private void Attack(Count count)
    {
        Prepare();
        Hold(0, true);
        Wait(AttackTime);
        Hold(0, false);
        count.Good += _triggered.Count;
        // One attack at the start and one after each cooldown, counted in logic frames: 300 frames
        // with a cooldown of 40 allow 300 / 40 = 7.5, rounded up to 8, at frames 0, 40 and so on
        // to 280.
        count.All += (int)Math.Ceiling(AttackTime * GameConst.logicFramesPerSecond / Player.skills[0]!.meta!.cd);
    }

    private bool Has(int slot) => _triggered.Exists(use => use.Slot == slot);

    /// <summary>Returns whether a skill was used in the aimed direction. True for skills without a direction.</summary>
    private bool IsWhereAimed((int Slot, int Direction) use) =>
        Player.skills[use.Slot]!.op!.meta.typeJoystick == SkillOpJoystickType.Fix || Math.Abs(Math.IEEERemainder(use.Direction - _direction, 360)) < 5;

    /// <summary>
    /// Makes all skills usable again. Then waits, so that a random time passes between the role's last attack and the next press.
    /// </summary>
    private void Prepare()
    {
        Player.ChangePos(new FixVec3(16, 0, 9));
        Player.model.Hp = Player.model.MaxHP;
        Player.model.AddEnergy(Player.model.MaxEnergy);
        foreach (RoleSkill? skill in Player.skills) skill?.skillCD = 0;
        // IsWhereAimed compares around the circle, so a use at 358 passes for an aim of 2, being 4
        // degrees off.
        _direction = _random.Next(360);
        Wait(0.3 + _random.NextDouble());
        // Cleared after the wait, so that attacks from a held left button during it don't count.
        _triggered.Clear();
    }

    private void Tap(int slot, double seconds)
    {
        Hold(slot, true);
        Wait(seconds);
        Hold(slot, false);
    }

    private void Hold(int slot, bool isDown) => ((NullBackend)_game.Loop.Backend).Input.Add(slot == 0
        ? new RawInput(isDown ? RawInputKind.Press : RawInputKind.Release, 0, Controls.Pointer)
        : new RawInput(isDown ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)s_keys[slot]));

    private void Wait(double seconds)
    {
        for (int frames = (int)Math.Round(seconds / FrameTime); frames > 0; frames--) Frame();
    }

    private bool Until(Func<bool> condition)
    {
        for (int frames = (int)(Longest / FrameTime); frames > 0 && !condition(); frames--) Frame();
        // Checks once more, so that a skill triggered in the last of about 180 frames still
        // counts.
        return condition();
    }

    /// <summary>
    /// Advances the game by one rendered frame, with the mouse pointer in the aimed direction. Online battles run in real time.
    /// </summary>
    private void Frame()
    {
        // Limits the lag to one frame, so that a long stall isn't followed by a burst of frames to
        // catch up. If _next was 10.00 and Clock is at 10.50, it becomes 10.48, not 10.02.
        _next = Math.Max(_next + FrameTime, Clock - FrameTime);
        while (_isOnline && _next > Clock) Thread.Sleep(1);
        (double z, double x) = Math.SinCos(_direction * Math.PI / 180);
        // A point 2.5 units from the role, where 0 degrees is along x and 90 along z.
        Vector3 place = Camera.Main!.WorldToScreen(Player.view!.GoHolder!.Transform.Position + new Vector3((float)x, 0, (float)z) * 2.5f);
        ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.Move, 0, new Vector2(place.X, place.Y)));
        _game.Loop.Step((float)FrameTime);
    }

    private static double Clock => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
}
