using BenchmarkDotNet.Attributes;
using Game;
using QVEngine.LuaType;

/// <summary>Evaluation of a config formula with three variables. Must take less than 300 ns and allocate nothing.</summary>
[MemoryDiagnoser]
public class FormulaBench
{
    private readonly ExpressionNode _formula = ExpressionParser.Parse("div(product(max_hp, sum(target_number, 3)), max(1, target_distance))")!;
    private readonly ObjectDictionary _cxt = [];

    [GlobalSetup]
    public void Setup()
    {
        Role caster = new() { model = new() }, target = new() { model = new() };
        caster.model.MaxHP = 1200;
        caster.model.coord = new(10, 0, 10);
        target.model.coord = new(13, 0, 11);
        _cxt[EventKey.RoleID] = 1;
        _cxt[EventKey.SkillID] = 1101;
        _cxt[EventKey.RoleTrigger] = caster;
        _cxt[EventKey.RoleTarget] = target;
        _cxt.SetInt(EventKey.RoleTargetCount, 3);
    }

    [Benchmark]
    public int ThreeNames() => ExpressionManager.DoExpression(_formula, _cxt);
}
