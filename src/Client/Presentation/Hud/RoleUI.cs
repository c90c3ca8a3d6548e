using System.Collections.Generic;

namespace Game;

/// <summary>What hovers over a role's head.</summary>
public class RoleUI(RoleView view) : WorldObjectUI
{
    /// <summary>What the bar below the hit points tells.</summary>
    public enum BarType { None, Pick, Drown, Swim, Tree }

    public sealed class ActiveState
    {
        public bool IsInHole;

        /// <summary>Despite its name: its role can be seen.</summary>
        public bool Invisible = true;
    }

    /// <summary>Its size, before the camera's view is taken into account.</summary>
    public static float c_Scale = 1.1f;

    public RoleView view = view;
    public BarType barType;
    public readonly ActiveState state = new();

    /// <summary>Names the files that all of them need.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames) { }
    public static void InitRes() { }

    /// <summary>Takes the colour of friend or foe.</summary>
    public virtual void InitColor() { }

    /// <summary>Its place among the others; later ones lie above.</summary>
    public virtual void SetSibling(int index) { }
    public virtual void Init() { }
    public override void Simulate() { }
    public override void Render(float dt) { }
    /// <summary>Shows or hides it, after a frame of the simulation.</summary>
    public void CheckActive() { }
    public virtual void SetScale(float scale) { }
    public virtual void ResetBar(BarType type) => barType = type;
    public virtual void UpdateBar(float amount, BarType type) { }
    public void UpdateBar(int part, int whole, BarType type) => UpdateBar((float)part / whole, type);
    public void UpdateHp() { }
    public void ResetHp() { }
    public void ShineHp() { }
    /// <summary>A number rises.</summary>
    public void PlayDamage(HpNumFrameType type, int value) { }
    public virtual void UpdateEnergy() { }
    public virtual void RefreshStar(int num) { }
    public virtual void ShowTip(string text, bool icon) { }
    public virtual void InitPanel() { }
}
