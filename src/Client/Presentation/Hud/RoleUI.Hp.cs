using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// The HP bar, with a mark for every 100 HP. Damage shortens the bar immediately, while a second bar behind it shrinks slowly. Healing fills
// the bar gradually.
public partial class RoleUI
{
    private const int MarkHp = 100, LongMark = 5, FirstMarks = 15;

    /// <summary>The pause between two flashes of the HP bar, in rendered frames.</summary>
    private const int ShineGap = 40;

    /// <summary>The smallest part of the HP bar, in percent, that a living role has. With less, the role would seem to be dead.</summary>
    private const float LeastHp = 3;

    public static string s_shineUIAnimName = "UIAnim_RoleInfoUI";
    public static int s_shineUIAnimNameHashID;

    // The HP bar, and the second bar behind it that shrinks slowly after damage. The values of both sliders are in percent.
    public Slider? ui_slider_hp, ui_slider_hp_cache;
    public Sprite? image_hp, image_hp_cache;

    /// <summary>The HP bar's length in UI units. Used to position the marks.</summary>
    public float len_hp;

    /// <summary>The role's HP in percent. The HP bar approaches this value gradually if the role is healed.</summary>
    public float aimHpVal = 100;

    /// <summary>The templates for the short and long marks on the HP bar.</summary>
    public SceneObject? go_short, go_long;
    public List<Widget> list_trans_short = [], list_trans_long = [];

    /// <summary>The maximum HP that the marks were last updated for.</summary>
    private int _markedHp;

    public bool shineStarted;
    public int shineGap;

    private void FindHp()
    {
        ui_slider_hp = Part<Slider>("SliderHp");
        ui_slider_hp_cache = Part<Slider>("SliderHpCache");
        image_hp = goUI!.Child("SliderHp/Fill")?.Get<Sprite>();
        image_hp_cache = goUI.Child("SliderHpCache/Fill")?.Get<Sprite>();
        len_hp = ui_slider_hp?.Owner.Get<Widget>()?.Width ?? 0;
        go_short = Example("Graduations/ShortEx");
        go_long = Example("Graduations/LongEx");
    }

    private SceneObject? Example(string path)
    {
        SceneObject? example = goUI!.Child(path);
        if (example != null) example.Active = false;
        return example;
    }

    private void MakeLines()
    {
        for (int i = list_trans_short.Count + list_trans_long.Count; i < FirstMarks; i++) _ = i % LongMark == 0 ? NewMark(list_trans_long, go_long) : NewMark(list_trans_short, go_short);
    }

    private static Widget? NewMark(List<Widget> marks, SceneObject? example)
    {
        Widget? mark = example?.Copy(example.Parent).Get<Widget>();
        if (mark != null) marks.Add(mark);
        return mark;
    }

    /// <summary>Updates the marks that divide the HP bar, so that they match the maximum HP.</summary>
    public void UpdateLine()
    {
        if (goUI == null) return;
        int maxHp = _markedHp = model!.MaxHP, marks = maxHp / MarkHp, shorts = 0, longs = 0;
        // Marks that are less than a pixel apart would cover the whole bar.
        if (marks > len_hp) marks = 0;
        for (int i = 1; i <= marks; i++)
        {
            float share = i * MarkHp / (float)maxHp;
            // Skip a mark at the very end of the bar.
            if (share >= 0.99f) continue;
            Widget? mark = i % LongMark == 0 ? Take(list_trans_long, ref longs, go_long) : Take(list_trans_short, ref shorts, go_short);
            if (mark == null) return;
            mark.Transform.LocalPosition = new Vector3(share * len_hp, 0, 0);
            mark.Owner.Active = true;
        }
        for (; shorts < list_trans_short.Count; shorts++) list_trans_short[shorts].Owner.Active = false;
        for (; longs < list_trans_long.Count; longs++) list_trans_long[longs].Owner.Active = false;
    }

    private static Widget? Take(List<Widget> marks, ref int used, SceneObject? example) =>
        used < marks.Count || NewMark(marks, example) != null ? marks[used++] : null;

    // Effects and scripts can also change the maximum HP.
    private void SimulateHp()
    {
        if (goUI == null) return;
        UpdateHp();
        if (_markedHp != model!.MaxHP) UpdateLine();
    }

    public void UpdateHp()
    {
        if (model is { MaxHP: > 0 }) aimHpVal = Math.Max((float)model.Hp / model.MaxHP * 100, model.Hp > 0 ? LeastHp : 0);
    }

    public void Revive() => ResetHp();

    public void ResetHp()
    {
        aimHpVal = 100;
        if (ui_slider_hp != null) ui_slider_hp.Value = 100;
        if (ui_slider_hp_cache != null) ui_slider_hp_cache.Value = 100;
    }

    private void RenderHp()
    {
        if (ui_slider_hp is not { } hp || ui_slider_hp_cache is not { } cache) return;
        if (aimHpVal > hp.Value)
        {
            hp.Value = Math.Min(hp.Value + 2, aimHpVal);
            return;
        }
        hp.Value = aimHpVal;
        cache.Value = cache.Value < aimHpVal ? aimHpVal : Math.Max(cache.Value - 1, aimHpVal);
    }

    /// <summary>Makes the HP bar flash.</summary>
    public void ShineHp()
    {
        // The minimum pause between flashes, ShineGap, only applies after every other flash, because shineStarted alternates.
        if (shineStarted && shineGap <= ShineGap) return;
        shineStarted = !shineStarted;
        animator?.Play(s_shineUIAnimNameHashID, 0, 0);
        shineGap = 0;
    }
}
