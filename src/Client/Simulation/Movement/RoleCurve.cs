namespace Game;

public class RoleCurve : WorldObjectCurve
{
    public RoleCurve(RoleModel model) { }
}
