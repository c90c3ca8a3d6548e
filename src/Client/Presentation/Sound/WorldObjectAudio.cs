namespace Game;

/// <summary>The sounds of an object of the battle.</summary>
public abstract class WorldObjectAudio
{
    public virtual void Destroy() { }
    public abstract void Init();
    public abstract void Play(int type);
    public abstract void Pause(int type);
    public abstract void Stop(int type);
}
