namespace Game;

/// <summary>Buttons that show only where they are of use.</summary>
public enum UIFuncBtnTypes { Dive, Climb, Count }

public class UIFuncBtnManager
{
    public virtual void AddBtn(UIFuncBtnTypes type) { }
    public virtual void DeleBtn(UIFuncBtnTypes type) { }
    public virtual void Render(float dt) { }
}

/// <summary>What the player sees of the battle besides the arena.</summary>
public class UIManager
{
    public static UIFuncBtnManager? s_UIFuncBtnManager;

    public virtual void Init() { }
    public virtual void Destroy() { }
    public virtual void Simulate() { }
    public virtual void Render(float dt) { }

    /// <summary>Hands over where the player steers.</summary>
    public virtual void SampleMove(ClientSimulation simulation) { }

    /// <summary>Tells a dead player why, and how long it takes.</summary>
    public virtual void RefreshDeadContainer(int count, int reason, int passedTime) { }
}
