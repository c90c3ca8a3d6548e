using System.Collections.Generic;

namespace Game;

/// <summary>The sounds of an object of the battle.</summary>
public abstract class WorldObjectAudio
{
    public readonly Dictionary<int, AudioItem> mapAudio = [];

    public virtual void Destroy()
    {
        foreach (AudioItem item in mapAudio.Values) item.Destroy();
        mapAudio.Clear();
    }

    public abstract void Init();
    public abstract void Play(int type);
    public abstract void Pause(int type);
    public abstract void Stop(int type);
}
