/*
 * Gathers values that the rest of the client shares, and has no logic of its own. The static
 * fields hold defaults that can be replaced while the client runs, so code should read them when
 * it needs them instead of keeping a copy. The constants are compiled into the code that uses
 * them, so a new value takes effect there only after a rebuild. Field initializers run once, in
 * textual order, which matters where one field is computed from others.
 */
namespace Game;

/// <summary>The client's settings and constants. Scripts can read all of them, and change those that aren't constant.</summary>
public static class GameConst
{
    // Set during start-up.
    public static string? s_versionApp;
    /// <summary>
    /// Stays null until it is set, like s_versionApp and s_versionBuild, so code that runs early
    /// must allow for null. s_versionName starts as a non-null string.
    /// </summary>
    public static string? s_versionRes;
    public static string? s_versionBuild;
    public static string s_versionName = "";
    /// <summary>
    /// Both flags start as false, so until they are set the client counts as neither a release nor
    /// a distribution build.
    /// </summary>
    public static bool s_versionIsRelease;
    public static bool s_versionIsDistribute;
    public static string channelPlatform = "none";

    public static string cpuType = "armeabi-v7a";
    public static bool s_forceUploadReplay;
    public static bool s_forceUploadBIData;
    public static string userId = "12345";
    /// <summary>
    /// Can be null, unlike userId and matchId, so check it before use.
    /// </summary>
    public static string? userName;
    public static string matchId = "";

    public const string platformAndroid = "Android";
    public const string platformIOS = "iOS";
    public const string platformStandaloneWindows = "StandaloneWindows";

    // The URLs of the content server. These defaults are for development, with a server on the local machine. Releases need other URLs.
    private const string DevelopmentServer = "http://localhost";
    public static string dynamicUpdate_Url = DevelopmentServer + ":8082/version";
    /// <summary>
    /// Holds a URL with its scheme, not a bare IP address, so don't put a scheme in front of it.
    /// </summary>
    public static string dynamicUpdate_CdnIP = DevelopmentServer;
    /// <summary>
    /// The last part matches platformAndroid but isn't derived from it. Another platform has to
    /// replace the whole value. There is no "/" at the end, so code that appends a path must add
    /// one.
    /// </summary>
    public static string dynamicUpdate_CdnUrl = DevelopmentServer + "/Android";

    /// <summary>The log service's base URL, ending in "/". While it is empty, no error reports are sent.</summary>
    public static string errorCatcher_Url = "";
    public static string errorCatcher_BundleNameAndroid = "com.quorvanel.AndroidZorva";
    public static string errorCatcher_BundleNameIos = "com.quorvanel.IosZorva";
    /// <summary>
    /// The labels differ by platform, and Lua errors have their own pair. The Java label exists for
    /// Android only.
    /// </summary>
    public static string errorCatcher_AndroidFix = "ANDROID_CC";
    public static string errorCatcher_IosFix = "IOS_CC";
    public static string errorCatcher_LuaAndroidFix = "ANDROID_LUA";
    public static string errorCatcher_LuaIosFix = "IOS_LUA";
    public static string errorCatcher_JavaAndroidFix = "ANDROID_JAVA";
    public static string errorCatcher_CrashSuffixPath = ".crash";
    public static string errorCatcher_LogSuffixPath = ".log";

    public const string folderRoot = "Zorva";
    public const string folderLuaName = "LuaScript";
    /// <summary>
    /// Repeats the values of folderRoot and folderLuaName as plain text. If either of them changes,
    /// this path must be changed by hand.
    /// </summary>
    public const string folderLuaPath = "Assets/Zorva/Resources/LuaScript";
    /// <summary>
    /// This path and characterRootPath don't end in "/", whereas the prefab folders below do.
    /// Joining a name to these two needs a separator.
    /// </summary>
    public const string artRootPath = "Art";
    public const string characterRootPath = "Art/Character";
    public const string prefabRootPath = "Prefab/";
    public const string prefabSuffixPath = ".prefab";
    /// <summary>
    /// A prefix for names, not a folder, although the constant is called a path.
    /// </summary>
    public const string prefabConfigPrefixPath = "Config_";
    public const string prefabConfigRootPath = "Prefab/Config/";
    public const string prefabConfigCharacterPath = "Prefab/Config/Character/";
    public const string prefabConfigEnvironmentPath = "Prefab/Config/Environment/";
    /// <summary>
    /// The folder ends in "/" and the suffix starts with ".", so the parts join directly:
    /// prefabCharacterPath + "A" + prefabSuffixPath gives "Prefab/Character/A.prefab".
    /// </summary>
    public const string prefabCharacterPath = "Prefab/Character/";
    public const string prefabGfxRootPath = "Prefab/Gfx/";
    public const string prefabGfxCharacterPath = "Prefab/Gfx/Character/";
    public const string prefabGfxEnvironmentPath = "Prefab/Gfx/Environment/";
    public const string prefabGfxUIPath = "Prefab/Gfx/UI/";
    public const string prefabMaterialPath = "Prefab/Material/";
    public const string bytesSuffixPath = ".bytes";
    public const string assetSuffixPath = ".asset";
    public const string texPngSuffixPath = ".png";
    public const string texTgaSuffixPath = ".tga";
    public const string animSuffixPath = ".anim";
    public const string materialSuffixPath = ".mat";
    public const string controllerSuffixPath = ".controller";

    public static int fpsTarget = 30;
    public static int fpsTarget_High = 60;
    public static int uiResolutionWidth = 1334;
    public static int uiResolutionHeight = 750;
#pragma warning disable RS0030 // Only views and scripts use these values, not the simulation.
    /// <summary>
    /// Must stay below the width and height: initialized earlier, it would divide 0 by 0 and become
    /// NaN. The cast forces a fractional result, 1334 / 750 = about 1.779, where integer division
    /// would give 1.
    /// </summary>
    public static float uiPerfWH = (float)uiResolutionWidth / uiResolutionHeight;
    /// <summary>
    /// The inverse ratio, 750 / 1334 = about 0.562; integer division would give 0. Neither ratio
    /// follows later changes to the resolution, so code that changes the width or height must set
    /// both again.
    /// </summary>
    public static float uiPerfHW = (float)uiResolutionHeight / uiResolutionWidth;
#pragma warning restore RS0030

    public const string tagUIRoot = "UIRoot";
    public const string tagUGUIRoot = "UGUIRoot";
    public const string tagHUGUIRoot = "HUGUIRoot";
    public const string tagUICamera = "UICamera";
    public const string tagMainCamera = "MainCamera";
    public const string tagMainLight = "MainLight";
    public const string tagMainGame = "MainGame";

    public const string emptyString = "";
    public const string nameErrorCatcherRoot = "__ErrorCatcher__";
    public const string nameAudioRoot = "AudioRoot";
    /// <summary>
    /// Some object names contain spaces and others, such as AudioRoot, don't. Use the constants
    /// instead of typing the names, because a string comparison treats the two spellings as
    /// different.
    /// </summary>
    public const string nameUIManager = "UI Manager";
    public const string nameUIJoystick_Move = "Joystick_Move";
    public const string nameUIJoystick_Skill1 = "Joystick_Skill1";
    public const string nameUIJoystick_Skill2 = "Joystick_Skill2";
    public const string nameUIJoystick_Skill3 = "Joystick_Skill3";
    public const string nameUIJoystick_Skill4 = "Joystick_Skill4";
    public const string nameUIJoystick_Skill5 = "Joystick_Skill5";

    public const string nameNetRoot = "Net Root";
    public const string nameNetHttp = "Net Http";
    public const string nameNetGame = "Net Game";
    /// <summary>
    /// The TCP and UDP names differ, so that objects with these names can be told apart.
    /// </summary>
    public const string nameNetFight_Tcp = "Net Fight Tcp";
    public const string nameNetFight_Udp = "Net Fight Udp";

    public const string nameRoleRoot = "Role Root";
    public const string nameDamageRoot = "Damage Root";
    public const string nameSceneRoot = "Scene Root";
    public const string nameFoodRoot = "Food Root";
    public const string nameToolRoot = "Tool Root";
    public const string nameStarRoot = "Star Root";
    public const string nameHoleRoot = "Hole Root";
    public const string nameBulletRoot = "Bullet Root";
    public const string nameEffectRoot = "Effect Root";
    public const string nameOpRoot = "Op Root";

    public const string layerDefault = "Default";
    public const string layerStageParticle = "Stage_particle";
    public const string layerStageScreen = "Stage_screen";
    public const string layerStageDefault = "Stage_default";
    public const string layerStageRole = "Stage_role";

    /// <summary>
    /// At 15 frames per second, one frame covers 1000 / 15 = about 66.7 ms, which isn't a whole
    /// number of milliseconds.
    /// </summary>
    public static int logicFramesPerSecond = 15;

    /// <summary>The network delay in milliseconds that is displayed until the first measurement. Despite its name, not a minimum.</summary>
    public static int rttMinTime = 66;

    /// <summary>The highest network delay that is displayed, in milliseconds.</summary>
    public static int rttMaxTime = 460;

    // Messages for players: why a skill can't be used, and how their role was killed.
    public const string skill_msg_enable = "";
    public const string skill_msg_disable_cd = "cd不足";
    /// <summary>
    /// Says that there isn't enough energy; the message above says the same of the cooldown.
    /// </summary>
    public const string skill_msg_disable_energy = "精力不足";
    /// <summary>
    /// Says that the player can't fire while in a hole.
    /// </summary>
    public const string skill_msg_disable_hole = "在洞里不能发射";
    public const string skill_msg_disable_self = "禁用技能中";
    public const string skill_msg_disable_condition = "条件不允许";
    /// <summary>
    /// Means "You were defeated by" and ends in a space, so that a name can follow directly.
    /// </summary>
    public const string die_reason_beat = "击败你的是 ";
    public const string die_reason_drown = "淹死了";
    /// <summary>
    /// Names an image, unlike the texts above, so it isn't meant to be shown as a message.
    /// </summary>
    public const string die_sprite_pre = "Pvp_Icon_Countdown_Dead";
}
