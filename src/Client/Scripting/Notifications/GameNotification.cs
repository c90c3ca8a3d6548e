namespace Game;

/// <summary>
/// Names of the notifications that the client sends to scripts. The comment after a name lists the parameters, or says when the notification
/// is sent.
/// </summary>
public static class GameNotification
{
    // Sent while a battle is loading.
    public const string Update_LoadingPart = "Update_LoadingPart"; // processNum, totalNum, loadingProcessType; no parameters once loading is complete
    public const string C2L_MapInitFailed = "MapInitFailed"; // the battle can't start, because its map or its tables have an error

    // Sent during the opening ceremony and the countdown that follows it. Only in online battles.
    public const string C2L_StartCeremony = "C2L_StartCeremony";
    public const string C2L_EndingCeremony = "C2L_EndingCeremony";
    public const string C2L_UpdatePreCountdown = "C2L_UpdatePreCountdown"; // frame: logic frames since the start of the countdown

    // Sent during a battle or at its end.
    public const string C2L_SimulateFinish = "SimulateFinish"; // after every logic frame
    public const string C2L_QuitFight = "QuitFight";
    public const string C2L_ReplayFight = "ReplayFight"; // never sent

    // Sent while the client reconnects to a running battle. Only in online battles.
    public const string C2L_ReconnectSuccess = "C2L_ReconnectSuccess";
    public const string C2L_ReconnectProcessing = "BATTLE_SCENE_INIT_PROCESSING"; // process: progress of catching up, from 1 (0%) to 2 (100%)
    public const string C2L_ReconnectFinish = "ReconnectFinish"; // success: 1 or 0

    // Notifications about roles.
    public const string C2L_RoleChargeChanged = "RoleChargeChanged"; // charge, oldCharge, changePercent, fullSceonds
    /// <summary>
    /// Sent when the player has lost the last life, and then again for each role that is eliminated later. Not sent for the elimination that
    /// ends a "Last one standing" battle. Parameters: dead (the eliminated role), reason, killer (if the killer was a role), and rank (only
    /// for the player, and only in "Last one standing" battles).
    /// </summary>
    public const string C2L_RoleDead = "RoleDead";
    public const string C2L_RoleDeadUpdate = "RoleDeadUpdate"; // id, index, time
    public const string C2L_RoleReviveOpen = "RoleReviveOpen"; // roleID, reason
    public const string C2L_RoleReviveClose = "RoleReviveClose";
    public const string C2L_RoleKillComplete = "C2L_RoleKillComplete"; // RoleID (the killer), RoleVictimID
    public const string C2L_RefreshStarPower = "RefreshStarPower"; // the player's role has used its star or delivered it to its base
    public const string C2L_RoleStarCommit = "C2L_RoleStarCommit"; // never sent: use the event RoleStarCommit
    public const string C2L_RoleStarCommitFlyAni = "C2L_RoleStarCommitFlyAni"; // RoleID
}
