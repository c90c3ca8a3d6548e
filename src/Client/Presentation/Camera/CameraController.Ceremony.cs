using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// The opening ceremony of a battle: the camera flies over the arena, both teams appear, and the screen fades to black and back.
public partial class CameraController
{
    private const float BlackPerFrame = 0.08f;

    /// <summary>Number of logic frames from the start of the fade to black until the end of the opening ceremony.</summary>
    private const int FadeFrames = 13;

    /// <summary>The duration of the camera's flight from one side to the other, in logic frames.</summary>
    private const int FlightFrames = 12;

    /// <summary>The minimum distance between the flying camera and the roles.</summary>
    private const float Closest = 28;

    /// <summary>The part of the screen's width and height that is always visible. The HUD covers the edges.</summary>
    private static readonly Vector2 s_shown = new(0.85f, 0.65f);

    public Animator? animator;
    public string? animName;

    /// <summary>True while the opening ceremony controls the camera.</summary>
    public bool ceremony;

    /// <summary>True from the start of the opening ceremony until the screen has faded in again after it.</summary>
    public bool onCeremony;

    /// <summary>
    /// True from the start of the opening ceremony until the team appears: the local player's (Main) or the enemy's (Enemy).
    /// </summary>
    public bool onCeremonyMain, onCeremonyEnemy;

    /// <summary>The logic frames in which the local player's team (main) and the enemy team appear.</summary>
    public int ceremony_timing_main, ceremony_timing_enemy;

    public float blackAlpha;
    public bool onBlackUp, hasBlackDown;

    public void StartCeremony()
    {
        animator?.Enabled = true;
        animName = GameLogic.s_roles.player?.model.TeamID == 1 ? "Camera02" : "Camera01";
        onCeremony = onCeremonyMain = onCeremonyEnemy = true;
        onBlackUp = hasBlackDown = false;
        MatchMeta match = GameLogic.s_match.matchMeta;
        ceremony_timing_main = match.ceremony_timing_main;
        ceremony_timing_enemy = match.ceremony_timing_enemy;
        // A script may have set a controller with a flight of its own.
        animator?.Controller ??= new AnimatorController(new AnimatorLayer(new AnimatorState(animName, CreateFlight(match.ceremony_frame))));
    }

    /// <summary>
    /// Creates a camera flight that shows the player's team when it appears, then all other roles, and returns to the player's role. It
    /// depends on the start positions, so that it fits all maps and modes.
    /// </summary>
    private AnimationClip CreateFlight(int end)
    {
        Vector3 begin = Transform.Position, main = PlaceToSee(isMain: true), others = PlaceToSee(isMain: false);
        float time = 0;
        return new AnimationClip
        {
            Length = end * GameServer.s_fSecondDelay,
            Motions =
            [
                new NodeMotion(".")
                {
                    IsFixed = true,
                    At = new Track(
                        Key(0, begin),
                        Key(ceremony_timing_main, main), Key(ceremony_timing_enemy - FlightFrames, main),
                        Key(ceremony_timing_enemy, others), Key(end - FlightFrames, others),
                        Key(end, begin)),
                },
            ],
        };

        // The keys must be in order, even if the match's timings don't leave enough time for the flight.
        TrackKey Key(int frame, Vector3 place) => new(time = MathF.Max(time, frame * GameServer.s_fSecondDelay), new Vector4(place, 0));
    }

    /// <summary>Returns the closest position from which the camera sees all roles of one side without being rotated.</summary>
    private Vector3 PlaceToSee(bool isMain)
    {
        if (!camera.Exists()) return Transform.Position;
        Matrix4x4 lens = camera.Projection();
        // In the camera's own coordinates. Each role restricts the camera to a pyramid that opens away from the role.
        Vector2 spread = s_shown / new Vector2(lens.M11, lens.M22), low = new(float.NegativeInfinity), high = new(float.PositiveInfinity);
        float nearest = float.PositiveInfinity;
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role.IsTeammate() != isMain) continue;
            Vector3 head = role.model.coord.toVector3() + 2 * Vector3.UnitY, seen = Vector3.Transform(head, Quaternion.Inverse(Transform.Rotation));
            Vector2 place = new(seen.X, seen.Y);
            low = Vector2.Max(low, place - spread * seen.Z);
            high = Vector2.Min(high, place + spread * seen.Z);
            nearest = MathF.Min(nearest, seen.Z);
        }
        if (!float.IsFinite(nearest)) return Transform.Position;
        Vector2 depth = (high - low) / 2 / spread;
        return Vector3.Transform(new Vector3((low + high) / 2, MathF.Min(nearest - Closest, MathF.Min(depth.X, depth.Y))), Transform.Rotation);
    }

    /// <summary>Advances the opening ceremony. Called after each logic frame.</summary>
    public void Simulate(int frame)
    {
        int end = GameLogic.s_match.matchMeta.ceremony_frame;
        if (frame <= end && animName != null) animator?.Play(animName, 0, end > 0 ? (float)frame / end : 0);
        if (onCeremonyMain && frame >= ceremony_timing_main)
        {
            GameLogic.s_roles.ProcessCeremony(true);
            onCeremonyMain = false;
        }
        if (onCeremonyEnemy && frame >= ceremony_timing_enemy)
        {
            GameLogic.s_roles.ProcessCeremony(false);
            onCeremonyEnemy = false;
        }
        if (onCeremony) Fade(end - frame);
    }

    private void Fade(int framesLeft)
    {
        if (onBlackUp) blackAlpha += BlackPerFrame;
        else if (hasBlackDown)
        {
            blackAlpha -= BlackPerFrame;
            if (blackAlpha <= 0)
            {
                ShowMask(false, 1);
                onCeremony = false;
                return;
            }
        }
        else if (framesLeft <= FadeFrames)
        {
            onBlackUp = true;
            blackAlpha = 0;
        }
        else return;
        ShowMask(true, blackAlpha);
    }

    private static void ShowMask(bool isShown, float alpha)
    {
        if (!UIManager.tex_mask.Exists()) return;
        UIManager.tex_mask.Owner.Active = isShown;
        UIManager.tex_mask.Alpha = alpha;
    }

    public void EndingCeremony()
    {
        GameLogic.s_roles.EndingCeremony();
        onBlackUp = false;
        hasBlackDown = true;
        ceremony = false;
        animator?.Enabled = false;
    }
}
