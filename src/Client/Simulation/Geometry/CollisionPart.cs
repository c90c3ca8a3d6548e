namespace Game;

/// <summary>Where one role is relative to another: in front of it (Head), directly behind it (Tail), or anywhere else (Body).</summary>
public enum CollisionPart { Body, Head, Tail }
