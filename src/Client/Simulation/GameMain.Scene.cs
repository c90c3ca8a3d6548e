/*
 * Looks up the scene objects and components that the UI, audio, network and battles hang on, and
 * keeps them in static fields. OnCreate calls FindObjects with the component's owner before it
 * initialises audio and adds the endpoints, and OnDestroy calls it with null to clear the same
 * fields. Tagged finds roots by tag, while Below resolves a child under a given parent, so a
 * parent must be assigned before its children. RenewEffectRoot swaps only the parent of the
 * effects.
 */
using Zorva.Engine;

namespace Game;

// References to the permanent scene objects: cameras, UI, audio, network connections, and the parents of everything that a battle displays.
public sealed partial class GameMain
{
    public static SceneObject? s_goUIRoot, s_goUICamera, s_goHGUIRoot, s_goMainCamera, s_goMainLight, s_goMainGame;
    public static SceneObject? s_goUGUIRoot, s_goUGUIRoleRoot, s_goUGUIFoodRoot, s_goUGUIDamageRoot;
    public static SceneObject? s_goAudioRoot;
    public static SceneObject? s_goUIManager, s_goUIJoystick_Move;
    public static SceneObject? s_goUIJoystick_Skill1, s_goUIJoystick_Skill2, s_goUIJoystick_Skill3, s_goUIJoystick_Skill4, s_goUIJoystick_Skill5;
    public static SceneObject? s_goNetRoot, s_goNetHttp, s_goNetGame, s_goNetFight_Tcp, s_goNetFight_Udp;
    public static SceneObject? s_goRoleRoot;
    /// <summary>
    /// Read s_goEffectRoot again for each use instead of keeping a copy, because RenewEffectRoot
    /// destroys the object and assigns another.
    /// </summary>
    public static SceneObject? s_goSceneRoot, s_goFoodRoot, s_goToolRoot, s_goStarRoot, s_goHoleRoot, s_goBulletRoot, s_goEffectRoot, s_goOpRoot;

    public static WidgetRoot? s_uiRoot;
    public static WidgetCamera? s_uiCamera;
    public static Camera? s_cameraUI;

    // Scripts assign the camera and the light. The camera controller registers itself here.
    public static Camera? s_cameraMain;
    /// <summary>
    /// FindObjects doesn't touch this field, s_cameraMain or s_cameraController, so OnDestroy has
    /// to clear them itself.
    /// </summary>
    public static Light? s_lightMain;
    public static CameraController? s_cameraController;

    /// <summary>Finds the permanent scene objects. At shutdown, they no longer exist, so this sets the references to null.</summary>
    /// <param name="game">The scene object with the GameMain component, or null at shutdown.</param>
    private static void FindObjects(SceneObject? game)
    {
        s_goUIRoot = Tagged("UIRoot");
        s_goUGUIRoot = Tagged("UGUIRoot");
        s_goUGUIRoleRoot = Below(s_goUGUIRoot, "Role Root");
        s_goUGUIFoodRoot = Below(s_goUGUIRoot, "Food Root");
        s_goUGUIDamageRoot = Below(s_goUGUIRoot, "Damage Root");
        s_goHGUIRoot = Tagged("HUGUIRoot");
        s_goUICamera = Tagged("UICamera");
        s_goMainCamera = Tagged("MainCamera");
        s_goMainLight = Tagged("MainLight");

        // Must come before the lookups below, which start from this field. With null, they would
        // otherwise still search under the old object.
        s_goMainGame = game;
        s_goAudioRoot = Below(s_goMainGame, "AudioRoot");
        s_goUIManager = Below(s_goMainGame, "UI Manager");
        s_goUIManager?.GetOrAdd<BattleKeys>();
        s_goUIJoystick_Move = Below(s_goUIManager, "Joystick_Move");
        s_goUIJoystick_Skill1 = Below(s_goUIManager, "Joystick_Skill1");
        s_goUIJoystick_Skill2 = Below(s_goUIManager, "Joystick_Skill2");
        s_goUIJoystick_Skill3 = Below(s_goUIManager, "Joystick_Skill3");
        s_goUIJoystick_Skill4 = Below(s_goUIManager, "Joystick_Skill4");
        s_goUIJoystick_Skill5 = Below(s_goUIManager, "Joystick_Skill5");
        s_goNetRoot = Below(s_goMainGame, "Net Root");
        s_goNetHttp = Below(s_goNetRoot, "Net Http");
        s_goNetGame = Below(s_goNetRoot, "Net Game");
        s_goNetFight_Tcp = Below(s_goNetRoot, "Net Fight Tcp");
        s_goNetFight_Udp = Below(s_goNetRoot, "Net Fight Udp");
        // "Role Root" and "Food Root" also exist under s_goUGUIRoot. The parent passed to Below
        // tells them apart.
        s_goRoleRoot = Below(s_goMainGame, "Role Root");
        s_goSceneRoot = Below(s_goMainGame, "Scene Root");
        s_goFoodRoot = Below(s_goSceneRoot, "Food Root");
        s_goToolRoot = Below(s_goSceneRoot, "Tool Root");
        s_goStarRoot = Below(s_goSceneRoot, "Star Root");
        s_goHoleRoot = Below(s_goSceneRoot, "Hole Root");
        s_goBulletRoot = Below(s_goSceneRoot, "Bullet Root");
        s_goEffectRoot = Below(s_goSceneRoot, "Effect Root");
        s_goOpRoot = Below(s_goSceneRoot, "Op Root");

        s_uiRoot = s_goUIRoot?.Get<WidgetRoot>();
        s_uiCamera = s_goUICamera?.Get<WidgetCamera>();
        s_cameraUI = s_goUICamera?.Get<Camera>();

        // Checks the parameter, not s_goMainGame, which still holds its previous value when the
        // first tags are looked up.
        SceneObject? Tagged(string tag) => game == null ? null : Scene.FindTag(tag);
    }

    /// <summary>Destroys all visual effects that are still playing, by replacing their parent.</summary>
    internal static void RenewEffectRoot()
    {
        s_goEffectRoot?.Destroy();
        s_goEffectRoot = Below(s_goSceneRoot, "Effect Root");
    }

    /// <summary>
    /// Null passes down the hierarchy: if s_goMainGame is null, so is s_goNetRoot, and therefore
    /// s_goNetHttp, without any search or creation.
    /// </summary>
    private static SceneObject? Below(SceneObject? parent, string name) => parent == null ? null : GameUtil.FindorCreateGO(parent, name);
}
