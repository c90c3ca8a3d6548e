namespace Game;

public class RoleStateCurve : WorldObjectStateCurve;
