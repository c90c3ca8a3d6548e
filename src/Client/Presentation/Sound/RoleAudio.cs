namespace Game;

/// <summary>The sounds of a role's skills, by their slots.</summary>
public class RoleAudio(RoleView view) : WorldObjectAudio
{
    public RoleView? view = view;

    public override void Init() { }
    public override void Play(int type) { }
    public override void Pause(int type) { }
    public override void Stop(int type) { }
}
