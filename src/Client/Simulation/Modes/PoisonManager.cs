using QVEngine.LuaType;

namespace Game;

/// <summary>The poison that closes in on the arena, and what it does to roles.</summary>
public class PoisonManager
{
    /// <summary>Counts up to the frame after <see cref="frameBgein"/>.</summary>
    public int frame;

    /// <summary>It stands still until then.</summary>
    public int frameBgein;

    /// <summary>What it adds to the hit points.</summary>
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

#pragma warning disable RS0030 // A picture's time.
    public void Render(float dt)
    {
        if (frameBgein < frame) poison.Render(dt);
    }
#pragma warning restore RS0030
}
