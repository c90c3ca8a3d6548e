/*
 * Adds only its type to the base state; its StateTable row has no gates or events.
 */
namespace Game;

public class WorldObjectStateRecovery() : WorldObjectState(StateType.Recovery);
