namespace Game;

/// <summary>What a food is in the simulation.</summary>
public partial class FoodModel : WorldObjectModel
{
    public new DynamicMeta meta { get => (DynamicMeta)base.meta; set => base.meta = value; }

    /// <summary>Somebody has it; it only has to reach him.</summary>
    public bool IsCollect;
}
