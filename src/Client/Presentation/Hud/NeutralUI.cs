namespace Game;

/// <summary>What hovers over a neutral creature: it has no energy to show.</summary>
public class NeutralUI(RoleView view) : RoleUI(view)
{
    public override void InitEnergy()
    {
        if (container_energy != null) container_energy.Active = false;
    }

    public override void UpdateEnergy() { }
}
