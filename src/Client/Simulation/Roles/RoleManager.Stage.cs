#pragma warning disable RS0030 // Visual only: before and after a battle.

using Zorva.Engine;

namespace Game;

// Shows the roles in the opening ceremony before the battle, and on the results screen after it.
public partial class RoleManager
{
    public string s_nameRolePosRoot { get => Battle.Current.setup.rolePlaces; set => Battle.Current.setup.rolePlaces = value; }
    public string s_nameRolePosSuffix { get => Battle.Current.setup.rolePlace; set => Battle.Current.setup.rolePlace = value; }

    private const int Underground = 10;

    /// <summary>
    /// Stores the roles' start positions, and hides the map's climb points if the player's role can't climb. Called before the first logic
    /// frame, when the roles have already been placed.
    /// </summary>
    public void InitStatus()
    {
        for (int i = 0; i < Fighters; i++) list[i].model.BornPos = list[i].model.coord;
        if (player != null) GameMain.s_gameConfig.EnableClimbs(player.model.EnableClimb);
    }

    /// <summary>Hides all roles by moving them below the ground, until <see cref="ProcessCeremony"/> makes them appear.</summary>
    public void StartCeremony()
    {
        if (FindPlaces($"RoleManager.BeginCeremony: Can not find role pos root go: [{s_nameRolePosRoot}] in the scene !") == null) return;
        for (int i = 0; i < Fighters; i++)
        {
            list[i].view.Try(static view => view.ui?.SetActive(false));
            list[i].view.Try(static view => view.Raise(-Underground));
        }
    }

    /// <summary>Makes the roles of one side appear: raises them from below the ground, and starts their entrance animation.</summary>
    /// <param name="isMain">True for the local player's team, false for all other teams.</param>
    public void ProcessCeremony(bool isMain)
    {
        for (int i = 0; i < Fighters; i++)
        {
            Role role = list[i];
            if (IsTeammate(role.model.TeamID) != isMain) continue;
            role.view.Try(static view => view.PlayImmediately("Appear", -1, 1));
            role.view.Try(static view => view.Raise(0));
        }
    }

    public void EndingCeremony()
    {
        for (int i = 0; i < Fighters; i++) list[i].view.Try(static view => view.ui?.SetActive(true));
    }

    /// <summary>Keeps the size of the widgets above the roles' heads constant while the camera's field of view changes.</summary>
    public void FitCamera(int fov, int baseFov)
    {
        for (int i = 0; i < Fighters; i++) list[i].view?.ui?.SetScale(fov * RoleUI.c_Scale / baseFov);
    }

    public void BeforeMVP()
    {
        foreach (Role role in list)
        {
            if (role.IsSummon()) role.view.Try(static view => view.SetActive(false));
            else role.view.Try(static view => view.BeforeMVP());
        }
    }

    public void BeforeAccount()
    {
        if (FindPlaces($"RoleManager.BeforeAccount: Can not find role pos gameobject: {s_nameRolePosRoot} !") is not { } places) return;
        foreach (Role role in list)
        {
            if (role.IsSummon()) role.view.Try(static view => view.SetActive(false));
            else role.view.Try(places, static (view, places) => view.BeforeAccount(places));
        }
    }

    /// <summary>Plays the roles' delayed visual effects after the battle, when the roles themselves are no longer updated.</summary>
    public void RenderStage(float dt)
    {
        foreach (Role role in list) role.view?.gfx?.PlayPending(dt);
    }

    private SceneObject? FindPlaces(string missing)
    {
        SceneObject? places = Scene.Find(s_nameRolePosRoot);
        if (places == null) GameUtil.LogError(missing, GameUtil.CHANNEL_COMMON, true);
        return places;
    }
}
