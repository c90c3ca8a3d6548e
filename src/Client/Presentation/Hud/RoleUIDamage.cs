using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>A number that rises beside whoever is hurt. It waits high above the picture for the next one.</summary>
public sealed class RoleUIDamage : WorldObjectUI
{
    /// <summary>So many places above those that the player takes lie the numbers that he deals.</summary>
    private const int Above = 100;

    /// <summary>The share of the animation after which it is over.</summary>
    private const float End = 0.99f;

    /// <summary>Its place in the list, counted from 1.</summary>
    public int index = -1;

    /// <summary>It rises just now.</summary>
    public bool IsWork;

    public Animator? animator;

    /// <summary>A letter that is a picture, and the number before it.</summary>
    public Label? bg, txt;

    /// <summary>0, or how far it is lifted out of sight.</summary>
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
