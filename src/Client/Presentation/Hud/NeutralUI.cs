namespace Game;

/// <summary>The status display above a neutral creature. It has no energy bar.</summary>
public class NeutralUI(RoleView view) : RoleUI(view)
{
    public override void InitEnergy()
    {
        if (container_energy != null) container_energy.Active = false;
    }

    public override void UpdateEnergy() { }
}
