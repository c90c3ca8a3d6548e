namespace Game;

/// <summary>What a role does about the ground, and about what it runs into.</summary>
public class RoleCollision : WorldObjectCollision
{
    public bool CheckStrength;

    public RoleCollision(RoleModel model) { }

    public virtual void Init() { }
}
