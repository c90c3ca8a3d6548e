namespace Zorva.Engine;

/// <summary>Plays one clip at a time. The volume doesn't depend on the object's position. Stops when the object is deactivated.</summary>
public sealed class AudioSource : Component
{
    private ISound? _sound;
    private bool _paused;

    public AudioClip? Clip { get; set; }
    public bool Loop { get; set; }

    /// <summary>Plays the clip from the start, or resumes it after <see cref="Pause"/>.</summary>
    public void Play()
    {
        if (_paused)
        {
            _paused = false;
            _sound?.Resume();
            return;
        }
        Stop();
        if (IsRunning && Clip.Exists()) _sound = EngineLoop.Current?.Backend.Play(Clip, Loop);
    }

    public void Pause()
    {
        _paused = _sound != null;
        _sound?.Pause();
    }

    public void Stop()
    {
        _sound?.Stop();
        _sound = null;
        _paused = false;
    }

    protected internal override void OnDisable() => Stop();
}
