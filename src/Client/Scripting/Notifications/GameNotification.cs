namespace Game;

/// <summary>The names under which the scripts hear what happened.</summary>
public static class GameNotification
{
    public const string Update_LoadingPart = "Update_LoadingPart";

    /// <summary>The battle can't begin: its map is missing or broken.</summary>
    public const string C2L_MapInitFailed = "MapInitFailed";

    public const string C2L_StartCeremony = "C2L_StartCeremony";
    public const string C2L_EndingCeremony = "C2L_EndingCeremony";
    public const string C2L_ReconnectSuccess = "C2L_ReconnectSuccess";
    public const string C2L_UpdatePreCountdown = "C2L_UpdatePreCountdown";
    public const string C2L_RoleChargeChanged = "RoleChargeChanged";
    public const string C2L_RoleDead = "RoleDead";
    public const string C2L_RoleDeadUpdate = "RoleDeadUpdate";
    public const string C2L_RoleReviveOpen = "RoleReviveOpen";
    public const string C2L_RoleReviveClose = "RoleReviveClose";
    public const string C2L_SimulateFinish = "SimulateFinish";
    public const string C2L_QuitFight = "QuitFight";
    public const string C2L_ReplayFight = "ReplayFight";
    public const string C2L_ReconnectProcessing = "BATTLE_SCENE_INIT_PROCESSING";
    public const string C2L_ReconnectFinish = "ReconnectFinish";
    public const string C2L_RefreshStarPower = "RefreshStarPower";
    public const string C2L_RoleKillComplete = "C2L_RoleKillComplete";
    public const string C2L_RoleStarCommit = "C2L_RoleStarCommit";
    public const string C2L_RoleStarCommitFlyAni = "C2L_RoleStarCommitFlyAni";
}
