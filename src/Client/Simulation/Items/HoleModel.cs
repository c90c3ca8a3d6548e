/*
 * Adds nothing to WorldObjectModel; HolePool pairs one with each hole it creates.
 */
namespace Game;

public class HoleModel : WorldObjectModel;
