namespace Game;

/// <summary>The numbers that rise from whoever is hurt or healed.</summary>
public sealed partial class RoleUIDamageManager : Singleton<RoleUIDamageManager>
{
    public void Simulate() { }
    public void Render(float dt) { }
    public void Destroy() { }
}
