using System.Collections.Generic;
using QVEngine;
using Zorva.Engine;

namespace Game;

// Assets shared by all status displays. Their paths are set by scripts.
public partial class RoleUI
{
    private const string Files = "g_role_ui_mat";

    public static RoleUIDamageManager s_damages => Battle.Current.damages;

    public static string? s_roleUIPrefabPath;

    /// <summary>Whether the sprites below are loaded.</summary>
    public static bool isSpriteInit;

    public static Sprite? spr_hp_self, spr_hp_team, spr_hp_enemy;
    public static Sprite? spr_energy_low, spr_energy_high;
    public static Sprite? spr_enery_yellow, spr_enery_orange;
    public static Sprite? spr_blue_bar, spr_green_bar, spr_red_bar;
    public static Sprite? spr_unknow_bar, spr_drown_bar, spr_swim_bar, spr_tree_bar;

    /// <summary>Adds the assets of the status displays to the list of assets to load for the battle.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames)
    {
        if (EngineSystem.Instance?.LuaScriptManager is not { } scripts) return;
        s_roleUIPrefabPath = scripts.GetObject("g_Prefab_RoleUIPath") as string;
        GameMain.AddRes(mapNames, s_roleUIPrefabPath);
        using LuaTable? files = scripts.GetTable(Files);
        if (files == null) return;
        foreach (KeyValuePair<object, object?> file in files) GameMain.AddRes(mapNames, file.Value as string);
    }

    /// <summary>Prepares the sprites and the damage numbers. Called when the assets from <see cref="LoadRes"/> have been loaded.</summary>
    public static void InitRes()
    {
        spr_hp_self = LoadSprite("green_slider");
        spr_hp_team = LoadSprite("blue_slider");
        spr_hp_enemy = LoadSprite("red_slider");
        spr_energy_low = LoadSprite("orange_slider");
        spr_energy_high = LoadSprite("yellow_slider");
        spr_enery_yellow = LoadSprite("yellow_energy");
        spr_enery_orange = LoadSprite("orange_energy");
        spr_blue_bar = LoadSprite("blue_bar");
        spr_green_bar = LoadSprite("green_bar");
        spr_red_bar = LoadSprite("red_bar");
        spr_unknow_bar = LoadSprite("unknow_bar");
        spr_drown_bar = LoadSprite("drown_bar");
        spr_swim_bar = LoadSprite("swim_bar");
        spr_tree_bar = LoadSprite("tree_bar");
        isSpriteInit = spr_hp_self != null;
        s_shineUIAnimNameHashID = Animator.Id(s_shineUIAnimName);
        s_damages.Init();
    }

    internal static string? FileOf(string key) => EngineSystem.Instance?.LuaScriptManager?.GetObject($"{Files}.{key}") as string;

    internal static Sprite? LoadSprite(string key) => FileOf(key) is { } path ? (ResourceManagerUtil.GetAsset(path) as SceneObject)?.Get<Sprite>() : null;
}
