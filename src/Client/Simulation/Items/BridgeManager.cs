namespace Game;

/// <summary>Knows who stands on which bridge.</summary>
public sealed partial class BridgeManager
{
    public void Init() { }
    public void Destroy() { }
    public void Add(int bridgeID, int roleID) { }
    public void Delete(int bridgeID, int roleID) { }
    public void Simulate() { }
}
