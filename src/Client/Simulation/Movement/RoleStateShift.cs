namespace Game;

public class RoleStateShift : WorldObjectStateShift;
