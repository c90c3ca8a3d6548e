using BenchmarkDotNet.Attributes;
using Game;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// A logic frame of six roles that use every skill as soon as possible. Must take less than 66 µs. The only allocations allowed are half a
/// kilobyte for the replay, and the boxed positions of thrown objects.
/// </summary>
[MemoryDiagnoser]
public class FightBench
{
    private Brawl _brawl = null!;

    [GlobalSetup]
    public void Setup()
    {
        _brawl = new(seed: 1);
        for (int i = 0; i < 5000; i++) _brawl.Fight();
    }

    [Benchmark]
    public void Frame() => _brawl.Fight();

    /// <summary>Creates the skills of six roles, as each battle does. Must take less than 20 ms and allocate less than 4 MB.</summary>
    [Benchmark]
    public void MakeSkills()
    {
        foreach (Role role in _brawl.Battle.roles.All())
        {
            foreach (RoleSkill? skill in role.skills)
            {
                if (skill != null) new RoleSkill(role, skill.opType).Init(skill.meta!.id);
            }
            foreach (int id in role.skillPassiveIDs) new RoleSkillPassive(role).Init(id);
        }
        new EffectStateManager().Init();
    }
}
