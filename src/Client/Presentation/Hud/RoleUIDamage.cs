using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>A damage number that rises next to a role. Between uses, it is moved off the screen.</summary>
public sealed class RoleUIDamage : WorldObjectUI
{
    /// <summary>
    /// Added to the drawing depth of numbers that show damage dealt by the player, so that they appear in front of all others.
    /// </summary>
    private const int Above = 100;

    /// <summary>The normalized animation time at which the number is hidden.</summary>
    private const float End = 0.99f;

    /// <summary>The position in the manager's list of damage numbers, starting at 1. -1 until the number is added to the list.</summary>
    public int index = -1;

    /// <summary>Whether the number is currently visible.</summary>
    public bool IsWork;

    public Animator? animator;

    /// <summary>The label behind the number. It shows a symbol for strong hits.</summary>
    public Label? bg;
    /// <summary>The label that shows the number.</summary>
    public Label? txt;

    /// <summary>How far the number is moved up to hide it, or 0 while it is visible.</summary>
    public float hideY;

    internal bool Init(string? template)
    {
        goUI = Hang(template, GameMain.s_goUGUIDamageRoot, "RoleUIDamage");
        if (goUI == null) return false;
        animator = goUI.Get<Animator>();
        bg = goUI.Child("Bg")?.Get<Label>();
        txt = goUI.Child("Txt")?.Get<Label>();
        setActive(false);
        return true;
    }

    internal void PlayAnim(HpNumFrameType type, int value, int animation)
    {
        if (txt != null) txt.Text = NumberTexts.Of(value);
        if (bg != null && type is HpNumFrameType.Big or HpNumFrameType.Middle) bg!.Text = type == HpNumFrameType.Big ? "B" : "A";
        setActive(true);
        animator?.Play(animation, 0, 0);
        if (goUI!.Get<Panel>() is { } panel) panel.Depth = type == HpNumFrameType.Self ? index : index + Above;
    }

    private void setActive(bool enable)
    {
        hideY = enable ? 0 : RoleUI.Hidden;
        IsWork = enable;
        goUI!.Transform.Position += Vector3.UnitY * hideY;
    }

    public override void Simulate() { }

    public override void Render(float dt)
    {
        if (IsWork && (animator == null || animator.Time() >= End)) setActive(false);
    }
}
