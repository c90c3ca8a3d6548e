/*
 * Hangs a label over a food object and moves it along with the food's view. LoadRes has to run
 * before Init, which builds the label from the path stored there, and Render does nothing until
 * Init has produced an object.
 */
using System.Collections.Generic;
using System.Numerics;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>A label above food. Not used by the game itself, but available to scripts.</summary>
public class FoodUI(FoodView view) : WorldObjectUI
{
    private const float Height = 1.5f;

    public static string? s_foodUIPrefabPath;

    public Food? food = view.owner as Food;
    public FoodView view = view;
    public WorldObjectModel? model = view.model;
    public Vector3 posUI;

    public Slider? ui_slider_hp, ui_slider_energy;
    public Label? ui_text_level, ui_text_name;
    public Sprite? ui_image_phase;

    public static void LoadRes(Dictionary<string, int> mapNames)
    {
        s_foodUIPrefabPath = EngineSystem.Instance?.LuaScriptManager?.GetObject("g_Prefab_FoodUIPath") as string;
        GameMain.AddRes(mapNames, s_foodUIPrefabPath);
    }

    public void Init()
    {
        goUI = Hang(s_foodUIPrefabPath, GameMain.s_goUGUIFoodRoot, "FoodInfoBar_" + model?.meta.name);
        if (goUI == null) return;
        ui_slider_hp = goUI.FindDeep("SliderHp", true)?.Get<Slider>();
        ui_slider_energy = Off<Slider>("SliderEnerge");
        ui_text_level = Off<Label>("TxtLevel");
        ui_text_name = Off<Label>("TxtName");
        ui_image_phase = Off<Sprite>("ImagePhase");
    }

    /// <summary>
    /// Hides the named part before looking up its component, so it stays invisible until its object
    /// is activated. Needs goUI to be set; returns null if the part is missing.
    /// </summary>
    private T? Off<T>(string name) where T : Component
    {
        if (goUI!.FindDeep(name, true) is not { } part) return null;
        part.Active = false;
        return part.Get<T>();
    }

    public override void Simulate() { }

    public override void Render(float dt)
    {
        if (!goUI.Exists() || !view.GoHolder.Exists()) return;
        // Height replaces the view's Y instead of being added to it: a view at (4, 3, 7) puts the
        // label at (4, 1.5, 7).
        goUI.Transform.Position = posUI = view.GoHolder.Transform.Position with { Y = Height };
        FaceCamera();
    }
}
