namespace Game;

public class RoleStateHighLand : WorldObjectStateHighLand;
