#pragma warning disable RS0030 // For views.

using System.Collections.Generic;

namespace Game;

/// <summary>What hovers over a role's head.</summary>
public class RoleUI
{
    /// <summary>What the bar below the hit points tells.</summary>
    public enum BarType { None, Pick, Drown, Swim, Tree }

    public sealed class ActiveState
    {
        public bool IsInHole;
    }

    /// <summary>Its size, before the camera's view is taken into account.</summary>
    public static float c_Scale = 1.1f;

    public BarType barType;
    public readonly ActiveState state = new();

    /// <summary>Names the files that all of them need.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames) { }
    public static void InitRes() { }

    /// <summary>Takes the colour of friend or foe.</summary>
    public virtual void InitColor() { }

    /// <summary>Its place among the others; later ones lie above.</summary>
    public virtual void SetSibling(int index) { }
    public virtual void SetActive(bool active) { }
    public virtual void SetScale(float scale) { }
    public virtual void ResetBar(BarType type) => barType = type;
    public virtual void UpdateBar(float amount, BarType type) { }
    public void UpdateBar(int part, int whole, BarType type) => UpdateBar((float)part / whole, type);
    public virtual void UpdateEnergy() { }
    public virtual void RefreshStar(int num) { }
    public virtual void ShowTip(string text, bool icon) { }
    public virtual void InitPanel() { }
}
