using BenchmarkDotNet.Attributes;
using Game;
using Zorva.Tests;

namespace Zorva.Bench;

/// <summary>
/// A logic frame in which six roles use every skill as soon as they can: less than 66 µs, and no garbage but the boxed
/// places of free throws. The replay keeps half a kilobyte of each frame.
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

    /// <summary>What the skills of six roles need, made once for a battle: less than 20 ms and 4 MB.</summary>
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
