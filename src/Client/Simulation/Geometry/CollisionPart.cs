namespace Game;

/// <summary>Where another role stands relative to a role's facing direction: in front (head), beside or behind.</summary>
public enum CollisionPart { Body, Head, Tail }
