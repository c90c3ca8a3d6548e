using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Knows the sounds that can be played, by their numbers.</summary>
public sealed class AudioManager
{
    public static AudioManager? s_Instance;

    /// <summary>Below it each sound has an object.</summary>
    public static SceneObject? s_goAudioRoot;

    /// <summary>The last number that was given. None is given twice.</summary>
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

    /// <summary>Forgets all sounds, which play on.</summary>
    public void Clear() => mapAudioItems.Clear();

    public void Destroy() { }
}
