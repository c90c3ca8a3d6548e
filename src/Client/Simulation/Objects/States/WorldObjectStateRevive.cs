/*
 * Adds only its type to the base state; its StateTable row has events but no gates.
 */
namespace Game;

public class WorldObjectStateRevive() : WorldObjectState(StateType.Revive);
