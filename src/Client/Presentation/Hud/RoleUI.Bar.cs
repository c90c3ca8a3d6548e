using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Shows the progress bar, the number of carried stars and the speech bubble above a role.
public partial class RoleUI
{
    /// <summary>Seconds for which a speech bubble is shown.</summary>
    private const float TipTime = 2;

    // The horizontal positions of the progress bar and the stars when both are visible.
    private const float c_Bar_Pos_X = -35, c_Star_Pos_X = 38;

    public BarType barType;
    public Widget? ui_comp_bar;
    public Sprite? ui_sprite_bar, ui_icon_bar;
    public Widget? ui_comp_star;
    public Label? text_star;

    // The original positions of the progress bar and the stars. They are only moved away from these positions while both are visible.
    public Vector3 bar_init_pos, star_init_pos;

    /// <summary>How far the speech bubble is moved up if there is a star above the role's head.</summary>
    private const float TipOverStar = 108;
    private Vector3 _tipPlace;

    /// <summary>The speech bubble's minimum scale, so that the text stays readable in small windows.</summary>
    private const float MinScale = 0.9f;

    /// <summary>The progress bar's value at the last logic frame, from 0 to 1.</summary>
    public float amount;

    /// <summary>The value, from 0 to 1, that the bar is moving to. It reaches this value at the next logic frame.</summary>
    public float aimAmount;

    public Sprite? image_tip, image_tip_icon;
    public Label? text_tip;
    public TextFitter? text_tip_csf;

    /// <summary>Seconds since the speech bubble appeared, or <see cref="TipTime"/> if it is hidden.</summary>
    public float tip_time = TipTime;

    private void FindBar()
    {
        ui_comp_bar = Part<Widget>("CompBar");
        ui_sprite_bar = Part<Sprite>("SpriteBar");
        ui_icon_bar = Part<Sprite>("IconBar");
        ui_comp_star = Part<Widget>("CompStar");
        text_star = Part<Label>("TxtStar");
        bar_init_pos = ui_comp_bar?.Transform.LocalPosition ?? default;
        star_init_pos = ui_comp_star?.Transform.LocalPosition ?? default;
        SetBarActive(false);
        SetStarActive(false);
    }

    private void FindTip()
    {
        image_tip = goUI!.Child("ImageTip")?.Get<Sprite>();
        _tipPlace = image_tip?.Transform.LocalPosition ?? default;
        text_tip = goUI.Child("ImageTip/TxtTip")?.Get<Label>();
        text_tip_csf = text_tip?.Owner.Get<TextFitter>();
        image_tip_icon = Part<Sprite>("ImageTipIcon");
        ShowTipParts(false, false);
    }

    public void SetBarActive(bool active) => SetGroup(ui_comp_bar, active);
    public void SetStarActive(bool active) => SetGroup(ui_comp_star, active);

    private void SetGroup(Widget? group, bool active)
    {
        if (!group.Exists() || group.Owner.Active == active) return;
        group.Owner.Active = active;
        RefreshBarAndStarPos();
    }

    /// <summary>
    /// Places the progress bar and the stars side by side if both are visible. Otherwise, the visible one is in the centre.
    /// </summary>
    public void RefreshBarAndStarPos()
    {
        if (ui_comp_bar is not { } bar || ui_comp_star is not { } star) return;
        bool both = bar.Owner.Active && star.Owner.Active;
        bar.Transform.LocalPosition = both ? bar_init_pos with { X = c_Bar_Pos_X } : bar_init_pos;
        star.Transform.LocalPosition = both ? star_init_pos with { X = c_Star_Pos_X } : star_init_pos;
    }

    /// <summary>Hides the progress bar, unless it is now used for another type of progress.</summary>
    public void HideBar(BarType type)
    {
        if (barType == type) ResetBar(BarType.None);
    }

    /// <summary>
    /// Shows an empty progress bar of this type, or hides the bar if the type is None. Does nothing if the type doesn't change.
    /// </summary>
    public void ResetBar(BarType type)
    {
        if (type == barType) return;
        barType = type;
        if (type != BarType.None)
        {
            (Sprite? fill, Sprite? icon) = type switch
            {
                BarType.Pick => (spr_blue_bar, spr_unknow_bar),
                BarType.Drown => (spr_red_bar, spr_drown_bar),
                BarType.Swim => (spr_blue_bar, spr_swim_bar),
                _ => (spr_green_bar, spr_tree_bar),
            };
            ui_sprite_bar?.ShowAs(fill);
            ui_icon_bar?.ShowAs(icon);
            amount = aimAmount = 0;
            if (ui_sprite_bar != null) ui_sprite_bar.FillAmount = 0;
        }
        SetBarActive(type != BarType.None);
    }

    /// <summary>Updates the progress bar, unless it is now used for another type of progress.</summary>
    /// <param name="amount">The progress from 0 to 1.</param>
    public void UpdateBar(float amount, BarType type)
    {
        if (type == barType) aimAmount = amount;
    }

    public void UpdateBar(int part, int whole, BarType type) => UpdateBar((float)part / whole, type);

    private void RenderBar()
    {
        if (barType != BarType.None && ui_sprite_bar != null) ui_sprite_bar.FillAmount = amount + (aimAmount - amount) * view!.Ratio;
    }

    public void RefreshStar(int num)
    {
        if (num > 0 && text_star != null) text_star.Text = NumberTexts.Of(num);
        SetStarActive(num > 0);
    }

    /// <summary>Shows a message in the speech bubble.</summary>
    public void ShowTip(string text, bool icon)
    {
        if (text_tip == null) return;
        tip_time = 0;
        text_tip.Text = text;
        if (image_tip.Exists())
        {
            image_tip.Transform.LocalPosition = _tipPlace + Vector3.UnitY * (view!.m_ChildStar is { Active: true } ? TipOverStar : 0);
            image_tip.Transform.LocalScale = new Vector3(MathF.Max(1, MinScale / DesignSpace.Scale));
        }
        ShowTipParts(true, icon);
        text_tip_csf?.Fit();
    }

    public void EndTip()
    {
        tip_time = TipTime;
        ShowTipParts(false, false);
    }

    private void RenderTip(float dt)
    {
        if (tip_time >= TipTime) return;
        tip_time += dt;
        if (tip_time >= TipTime) EndTip();
    }

    private void ShowTipParts(bool bubble, bool icon)
    {
        if (image_tip.Exists()) image_tip.Owner.Active = bubble;
        if (image_tip_icon.Exists()) image_tip_icon.Owner.Active = icon;
    }
}
