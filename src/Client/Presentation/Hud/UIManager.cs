namespace Game;

/// <summary>Buttons that show only where they are of use.</summary>
public enum UIFuncBtnTypes { Dive, Climb, Count }

public class UIFuncBtnManager
{
    public virtual void AddBtn(UIFuncBtnTypes type) { }
    public virtual void DeleBtn(UIFuncBtnTypes type) { }
}

/// <summary>What the player sees of the battle besides the arena.</summary>
public class UIManager
{
    public static UIManager? s_instance;
    public static UIFuncBtnManager? s_UIFuncBtnManager;

    /// <summary>Tells a dead player why, and how long it takes.</summary>
    public virtual void RefreshDeadContainer(int count, int reason, int passedTime) { }
}
