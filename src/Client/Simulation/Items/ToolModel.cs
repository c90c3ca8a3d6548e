namespace Game;

/// <summary>
/// A tool's simulated state. A role gets the tool by staying next to it for some time. If the role leaves too early, it has to start again.
/// </summary>
public sealed class ToolModel : WorldObjectModel
{
    /// <summary>The role that is currently picking up the tool.</summary>
    public Role? catcher;

    private Fix _radius2;

    public new DynamicMeta meta => (DynamicMeta)base.meta;

    private Tool Tool => (Tool)owner;

    public override void Init()
    {
        base.Init();
        _radius2 = meta.radius * meta.radius;
    }

    // Does nothing, because Item.Init has already set the position.
    public override void initPosition() { }

    public override void BeforeSimulate() => beforeSimulate_Move();

    public override void beforeSimulate_Move()
    {
        base.beforeSimulate_Move();
        RefreshTerrain();
    }

    public override void Simulate()
    {
        simulate_Position();
        if (catcher == null) FindCatcher();
        else if (Tool.componentCatch.role == null) Pick(catcher);
    }

    private void FindCatcher()
    {
        RoleManager roles = GameLogic.s_roles;
        for (int i = 0; i < roles.Count(); i++)
        {
            Role role = roles.GetByIndex(i)!;
            if (role.model.HasState(StateType.Catch) || !CanPick(role)) continue;
            catcher = role;
            role.model.StartCatch();
            role.view.Try(static view => view.ui?.ResetBar(RoleUI.BarType.Pick));
            return;
        }
    }

    private bool CanPick(Role role) =>
        role.CanCatchTool(Tool) && FixMath.Pow2(role.model.Coord.x - Tool.info.coord.x) + FixMath.Pow2(role.model.Coord.z - Tool.info.coord.z) <= _radius2;

    private void Pick(Role role)
    {
        // The role has no catch state if it died while picking up the tool.
        if (role.model.GetCatchState() is not { } progress)
        {
            LetGo(role);
            return;
        }
        if (progress.catchFinishCache)
        {
            progress.catchFinishCache = false;
            HideBar(role);
            Tool.FlyTo(role);
        }
        else if (!CanPick(role)) GiveUp();
        else if (++progress.frame < meta.collect_frame)
            role.view?.ui.Try((progress.frame, meta.collect_frame), static (ui, picked) => ui.UpdateBar(picked.frame, picked.collect_frame, RoleUI.BarType.Pick));
        else progress.catchFinishCache = true;
    }

    /// <summary>If a role is picking up the tool, makes it stop.</summary>
    internal void GiveUp()
    {
        if (catcher is not { } role) return;
        role.model.RemoveCatchState();
        LetGo(role);
    }

    private void LetGo(Role role)
    {
        catcher = null;
        HideBar(role);
    }

    private static void HideBar(Role role) => role.view?.ui.Try(static ui => ui.HideBar(RoleUI.BarType.Pick));
}
