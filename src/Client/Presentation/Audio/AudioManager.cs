using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Stores all initialized sounds by id.</summary>
public sealed class AudioManager
{
    public static AudioManager? s_Instance;

    /// <summary>The scene object that contains all sounds.</summary>
    public static SceneObject? s_goAudioRoot;

    /// <summary>Despite its name, this is the most recently assigned id, not the next one.</summary>
    public int nNextID;
    public readonly Dictionary<int, AudioItem> mapAudioItems = [];

    public static AudioManager Instance => s_Instance ??= new();

    public void Init(SceneObject? goAudioRoot)
    {
        nNextID = 0;
        s_goAudioRoot = goAudioRoot;
    }

    public int getNextID() => ++nNextID;

    public void AddAudioItem(AudioItem item)
    {
        if (item.IsInit()) return;
        item.id = getNextID();
        mapAudioItems[item.id] = item;
    }

    public void RemoveAudioItem(AudioItem item) => RemoveAudioItem(item.id);
    public void RemoveAudioItem(int id) => mapAudioItems.Remove(id);

    /// <summary>Removes all sounds from the manager without stopping them.</summary>
    public void Clear() => mapAudioItems.Clear();

    public void Destroy() { }
}
