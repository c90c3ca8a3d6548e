namespace Game;

/// <summary>Where another role stands relative to a role: in front of it (Head), beside it (Body) or exactly behind it (Tail).</summary>
public enum CollisionPart { Body, Head, Tail }
