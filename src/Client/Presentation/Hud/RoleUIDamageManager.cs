using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>Shows damage numbers for hits that the local player deals or takes. A pool of labels is created before the battle.</summary>
public sealed class RoleUIDamageManager
{
    /// <summary>Number of random positions from which the one is chosen that is farthest from the other numbers.</summary>
    private const int Draws = 20;

    /// <summary>The height of the area in which numbers appear, in percent of that for a single number.</summary>
    private const int MaxRise = 400;

    // Indexed by HpNumFrameType minus 1.
    public string[] damageAnimName = ["UIAnim_RoleDamageUI_001", "UIAnim_RoleDamageUI_002", "UIAnim_RoleDamageUI_003", "UIAnim_RoleDamageUI_004"];
    public int[] damageAnimNameHashID = new int[4];

    public string prefabPath = "";

    // Only used by scripts.
    public Sprite? spr_damage_bg_1, spr_damage_bg_2;

    public List<RoleUIDamage> listUIs = [];
    public int numberUIPool = 30;

    public void Init()
    {
        for (int i = 0; i < damageAnimName.Length; i++) damageAnimNameHashID[i] = Animator.Id(damageAnimName[i]);
        prefabPath = RoleUI.FileOf("damage_ui") ?? "";
        spr_damage_bg_1 = RoleUI.LoadSprite("damage_bg_1");
        spr_damage_bg_2 = RoleUI.LoadSprite("damage_bg_2");
        for (int i = 0; i < numberUIPool && addDamageUI() != null; i++) { }
    }

    private RoleUIDamage? addDamageUI()
    {
        RoleUIDamage ui = new();
        if (!ui.Init(prefabPath)) return null;
        Battle.Current.TakeAlong(ui.goUI);
        listUIs.Add(ui);
        ui.index = listUIs.Count;
        ui.goUI!.Name = $"RoleUIDamage_{ui.index:0000}";
        return ui;
    }

    private RoleUIDamage? getDamageUI()
    {
        foreach (RoleUIDamage ui in listUIs)
        {
            if (!ui.IsWork) return ui;
        }
        return addDamageUI();
    }

    /// <param name="pos">The local position of the damaged role's status display.</param>
    /// <param name="rot">The local rotation of the damaged role's status display.</param>
    public void PlayDamage(HpNumFrameType type, int value, Vector3 pos, Quaternion rot)
    {
        // Show no numbers while the client is catching up. Otherwise, several minutes' worth of them would appear at once.
        if (type == HpNumFrameType.None || GameMain.s_gameLogic.JumpsAhead) return;
        Vector3 place = pos;
        float farthest = -1;
        // The more numbers are shown, the higher they can rise. Otherwise, three of them would already overlap.
        int highest = 100;
        foreach (RoleUIDamage other in listUIs) highest += other.IsWork ? 100 : 0;
        for (int i = 0; i < Draws; i++)
        {
            int a = LocalRandom.Range(-100, 150), b = LocalRandom.Range(0, Math.Min(highest, MaxRise));
            Vector3 drawn = pos + Vector3.Transform(new(a * 50 / 100f, b * 20 / 100f + 50, 0), rot);
            float distance = DistanceToOthers(drawn);
            if (distance > farthest) (place, farthest) = (drawn, distance);
        }
        if (getDamageUI() is not { } ui) return;
        ui.goUI!.Transform.LocalPosition = place;
        ui.goUI.Transform.LocalRotation = rot;
        ui.PlayAnim(type, value, damageAnimNameHashID[(int)type - 1]);
    }

    /// <summary>Returns the squared distance from a position to the nearest number that is shown.</summary>
    private float DistanceToOthers(Vector3 place)
    {
        float distance = float.PositiveInfinity;
        foreach (RoleUIDamage ui in listUIs)
        {
            if (ui.IsWork) distance = MathF.Min(distance, Vector3.DistanceSquared(ui.goUI!.Transform.LocalPosition, place));
        }
        return distance;
    }

    public void Simulate()
    {
        foreach (RoleUIDamage ui in listUIs) ui.Simulate();
    }

    public void Render(float dt)
    {
        foreach (RoleUIDamage ui in listUIs) ui.Render(dt);
    }
}
