using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>A sound. Load and initialize it once, then play it as often as needed.</summary>
public sealed class AudioItem
{
    private const string Folder = "Audio/";

    public AudioSource? audio;
    public AudioClip? clip;
    public string fileName = "";

    /// <summary>The sound's id, or 0 if it isn't initialized.</summary>
    public int id;
    public SceneObject? goAudio;
    public bool isLoaded;
    public bool isInit;

    public bool IsLoaded() => isLoaded;
    public bool IsInit() => isInit;

    /// <param name="fileName">The name of a file in the folder "Audio", without the extension.</param>
    public void LoadRes(string fileName)
    {
        this.fileName = fileName;
        if (GameUtil.InstantiateFromResourcesPath(Folder + fileName) is not AudioClip found) return;
        clip = found;
        isLoaded = true;
    }

    /// <returns>False if the sound isn't loaded, or if the audio manager has no root object.</returns>
    public bool Init(bool bPlay, bool bLoop)
    {
        if (!isLoaded || AudioManager.s_goAudioRoot is not { IsDestroyed: false } root) return false;
        AudioManager.Instance.AddAudioItem(this);
        goAudio = GameUtil.FindorCreateGO(root, "Audio_" + id.ToString(CultureInfo.InvariantCulture));
        audio = goAudio.GetOrAdd<AudioSource>();
        audio.Clip = clip;
        audio.Loop = bLoop;
        isInit = true;
        if (bPlay) audio.Play();
        return true;
    }

    public void Play()
    {
        if (isInit) audio?.Play();
    }

    public void Pause()
    {
        if (isInit) audio?.Pause();
    }

    public void Stop()
    {
        if (isInit) audio?.Stop();
    }

    public void Destroy()
    {
        if (isInit) AudioManager.Instance.RemoveAudioItem(this);
        audio = null;
        clip = null;
        goAudio?.Destroy();
        goAudio = null;
        fileName = "";
        id = 0;
        isLoaded = isInit = false;
    }
}
