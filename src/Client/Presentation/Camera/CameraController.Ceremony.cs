using Zorva.Engine;

namespace Game;

// The opening ceremony of a battle: the camera flies over the arena, both teams appear, and the screen fades to black and back.
public partial class CameraController
{
    private const float BlackPerFrame = 0.08f;

    /// <summary>Number of logic frames from the start of the fade to black until the end of the opening ceremony.</summary>
    private const int FadeFrames = 13;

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
