namespace Game;

/// <summary>The events that can make a running skill continue with another action.</summary>
public enum SkillJumpType { Complete, DamageHP, Interrupted, ShiftComplete, CurveComplete, Move, Use, Count }
