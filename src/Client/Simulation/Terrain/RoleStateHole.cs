namespace Game;

public class RoleStateHole : WorldObjectStateHole;
