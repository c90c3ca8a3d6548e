namespace Game;

public class RoleStateLockTarget : WorldObjectStateLockTarget;
