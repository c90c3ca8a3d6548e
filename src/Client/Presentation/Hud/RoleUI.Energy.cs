/*
 * Shows energy as a row of cells: full ones for the points the role has, then a partly filled one
 * for the point that is regenerating, then empty ones. FindEnergy must come first, because
 * InitEnergy and UpdateEnergy return early without the container. SimulateEnergy stores the
 * regenerated fraction, from which UpdateEnergy extrapolates when it fills the cells.
 */
using Zorva.Engine;

namespace Game;

// The energy bar of the local player's role, with one cell for each energy point.
public partial class RoleUI
{
    private const int c_Energy_Max = 5;

    public SceneObject? container_energy;
    public Slider? ui_slider_energy;
    public SceneObject?[] trans_energy = new SceneObject?[c_Energy_Max];
    public Sprite?[] image_energy = new Sprite?[c_Energy_Max];

    /// <summary>How much of the next energy point has regenerated, from 0 to 1.</summary>
    public float amount_energy;

    /// <summary>The fraction of an energy point that regenerates in each logic frame.</summary>
    public float amount_energy_raw;

    private void FindEnergy()
    {
        container_energy = goUI!.FindDeep("ContainerEnergy", true);
        for (int i = 0; i < c_Energy_Max; i++)
        {
            trans_energy[i] = goUI.FindDeep("Energy_" + (i + 1), true);
            image_energy[i] = trans_energy[i]?.Child("Energy")?.Get<Sprite>();
        }
    }

    public virtual void InitEnergy()
    {
        if (container_energy == null) return;
        if (!role!.IsPlayer())
        {
            rawHeight = 0.2f;
            container_energy.Active = false;
            return;
        }
        for (int i = 0; i < c_Energy_Max; i++)
        {
            if (trans_energy[i] is not { } cell) continue;
            cell.Active = i < model!.MaxEnergy;
            image_energy[i]?.ShowAs(model.Energy > i ? spr_enery_yellow : spr_enery_orange);
        }
        // A cycle of 50 gives 0.02 per logic frame. A cycle of 0 gives 0 instead of an infinite
        // step.
        amount_energy_raw = model!.meta.energy_recovery_cycle > 0 ? 1f / model.meta.energy_recovery_cycle : 0;
    }

    private void SimulateEnergy()
    {
        int cycle = model?.meta.energy_recovery_cycle ?? 0;
        // Without a recovery state, the null carries through the division and the result is 0.
        if (cycle > 0) amount_energy = ((RoleStateRecovery?)model!.GetRecoveryState())?.GetEnergyRecoveryMod() / (float)cycle ?? 0;
    }

    public virtual void UpdateEnergy()
    {
        if (model == null || container_energy == null || !role!.IsPlayer()) return;
        // With 2 of 4 points, cells 0 and 1 are full, cell 2 is filling and cell 3 is empty.
        for (int i = 0; i < c_Energy_Max && i < model.MaxEnergy; i++)
        {
            if (image_energy[i] is not { } cell) continue;
            if (model.Energy > i)
            {
                cell.ShowAs(spr_enery_yellow);
                cell.FillAmount = 1;
            }
            else if (model.Energy == i)
            {
                cell.ShowAs(spr_enery_orange);
                // With 0.2 regenerated, a step of 0.02 and a Ratio of 0.5, the fill is 0.21, so
                // the cell also grows between logic frames.
                cell.FillAmount = amount_energy + amount_energy_raw * view!.Ratio;
            }
            else cell.FillAmount = 0;
        }
    }
}
