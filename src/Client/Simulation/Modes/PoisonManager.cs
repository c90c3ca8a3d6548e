using QVEngine.LuaType;

namespace Game;

/// <summary>Shrinks the area that is free of poison, and defines how much damage the poison does.</summary>
public class PoisonManager
{
    /// <summary>Logic frames since the start of the battle. Stops counting when the poison starts to spread.</summary>
    public int frame;

    /// <summary>The logic frame after which the poison starts to spread.</summary>
    public int frameBgein;

    /// <summary>The number that is added to a role's HP each time the poison affects it. Negative for damage.</summary>
    public int reduceHp;
    public readonly ObjectDictionary poisonParam = new();
    public Poison poison = new();

    public void Reset(JediModeMeta meta)
    {
        poison = new();
        poison.Init(meta);
        frame = 0;
        frameBgein = meta.poison_begin_frame;
        reduceHp = meta.poison_damage;
        poisonParam.SetInt(EventKey.RolePoisonReduce, 1);
    }

    public virtual bool CheckPoison(FixVec3 pos) => poison.CheckPoison(pos);

    public void BeforeSimulate()
    {
        if (frameBgein < frame) poison.Shrink();
    }

    public void Simulate()
    {
        if (frameBgein >= frame) frame++;
    }

#pragma warning disable RS0030 // The duration of a rendered frame.
    public void Render(float dt)
    {
        if (frameBgein < frame) poison.Render(dt);
    }
#pragma warning restore RS0030
}
