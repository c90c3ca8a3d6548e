using System.Collections.Generic;

namespace Game;

/// <summary>Base class for the sounds of an object in the battle.</summary>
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
