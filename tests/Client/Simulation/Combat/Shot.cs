using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;

namespace Zorva.Tests;

/// <summary>Fires the bullets of the given table rows, without a skill. Each explosion costs its targets 10 energy.</summary>
internal sealed class Shot
{
    private readonly Game.Range _range = new();
    private readonly Field _field;

    /// <param name="bullets">The bullets' table rows, each in braces.</param>
    /// <param name="action">Additional keys for the action's table row.</param>
    public Shot(Field field, Role caster, string bullets, string action = "")
    {
        using TestTables tables = new($$"""
            PassiveSkillConfig = { { id = 1, actions = { { id = 1, duration = 30, type = 1,
              projectile = { bullets = { {{bullets}} } }, effects = { { type = 1, value = -10 } }, {{action}} } } } }
            """);
        ActionMeta meta = tables.Load().skillPassiveMetas.Get(1)!.actions[0];
        _field = field;
        _range.Init(meta, meta.projectile, caster, 0, 1, 1);
        _range.cb_Recovery = _ => IsOver = true;
    }

    public ObjectDictionary Context { get; } = [];

    /// <summary>Whether the attack is over, because all explosions have taken effect or the caster has died.</summary>
    public bool IsOver { get; private set; }

    public IReadOnlyList<Bullet> Bullets => _field.Battle.bullets.All();

    /// <summary>The directions of the bullets in whole degrees.</summary>
    public int[] Facings => [.. Bullets.Select(bullet => bullet.model.Facing2Angle())];

    /// <summary>Fires the bullets in the next logic frame.</summary>
    public Shot Fire()
    {
        IsOver = false;
        _range.SetContext(Context);
        _range.DoProjectile(false);
        return this;
    }

    public Shot Run(int frames)
    {
        _field.Run(frames);
        return this;
    }

    /// <summary>Runs logic frames until the condition is met. Returns how many it took, or -1 if 100 weren't enough.</summary>
    public int Until(Func<bool> condition)
    {
        for (int frame = 1; frame <= 100; frame++)
        {
            _field.Run(1);
            if (condition()) return frame;
        }
        return -1;
    }
}
