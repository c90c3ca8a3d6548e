using QVEngine.LuaType;

namespace Game;

/// <summary>Starts skills when the events that they wait for happen.</summary>
public sealed class TriggerManager
{
    public void Init() { }

    /// <summary>Hears of every event, after its listeners.</summary>
    public void HandleNotification(int eventID, ObjectDictionary? cxt) { }
    public Trigger? GetTriggerSkill(int skillID) => null;
    public Trigger? GetTriggerTool(int id) => null;
}
