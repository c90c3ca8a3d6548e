using QVEngine.LuaType;

namespace Game;

/// <summary>The poison that closes in on the arena.</summary>
public partial class PoisonManager
{
    public int reduceHp;
    public readonly ObjectDictionary poisonParam = new();

    public virtual bool CheckPoison(FixVec3 pos) => false;
}
