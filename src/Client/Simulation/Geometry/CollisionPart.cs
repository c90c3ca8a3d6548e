namespace Game;

/// <summary>The side of a role on which another role stands: in front (Head), directly behind (Tail), or anywhere else (Body).</summary>
public enum CollisionPart { Body, Head, Tail }
