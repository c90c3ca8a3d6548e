namespace Game;

/// <summary>What can let a running skill go on with another of its actions.</summary>
public enum SkillJumpType { Complete, DamageHP, Interrupted, ShiftComplete, CurveComplete, Move, Use, Count }
