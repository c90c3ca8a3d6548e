namespace Game;

/// <summary>The part of a role that another one stands at.</summary>
public enum CollisionPart { Body, Head, Tail }
