/*
 * Adds only its type to the base state; StateTable lists its gates and events.
 */
namespace Game;

public class WorldObjectStateDead() : WorldObjectState(StateType.Dead);
