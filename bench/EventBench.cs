using BenchmarkDotNet.Attributes;
using Game;
using QVEngine.LuaType;

namespace Zorva.Bench;

/// <summary>
/// What telling an event costs: an event of a role with two numbers, to one listener besides the client's own, must stay
/// below 200 ns and make no garbage.
/// </summary>
[MemoryDiagnoser]
public class EventBench
{
    private readonly ObjectDictionary _context = new();
    private int _bites;

    [GlobalSetup]
    public void Setup()
    {
        GameMain.s_eventManager.Init();
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleHurtTheKey, data => _bites += data.GetInt(EventKey.RoleVictimID), false);
    }

    [Benchmark]
    public void Send()
    {
        _context.Clear();
        _context.SetInt(EventKey.RoleID, 3);
        _context.SetInt(EventKey.RoleVictimID, 4);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleHurtTheKey, _context);
    }
}
