namespace Game;

/// <summary>The brain of a bot.</summary>
public partial class RoleAI(RoleModel model)
{
    public readonly RoleModel model = model;
    public AIBrain? brain;

    public void Init() { }
    public void Simulate() { }
    public void Destroy() { }
}

/// <summary>What a bot thinks.</summary>
public partial class AIBrain
{
    public virtual void Revive() { }
    public virtual void Die() { }
}
