using BenchmarkDotNet.Attributes;
using Game;
using QVEngine.LuaType;

namespace Zorva.Bench;

/// <summary>
/// Sending an event with two numbers to two listeners: the client's built-in one and one added here. Must take less than 200 ns and
/// allocate nothing.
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
