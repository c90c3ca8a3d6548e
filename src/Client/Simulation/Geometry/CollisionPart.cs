namespace Game;

/// <summary>Where another role is, as seen from this one: in front (Head), directly behind (Tail), or anywhere else (Body).</summary>
public enum CollisionPart { Body, Head, Tail }
