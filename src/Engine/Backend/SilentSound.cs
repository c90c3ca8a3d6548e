namespace Zorva.Engine;

/// <summary>A sound played without an audio device. It never ends by itself.</summary>
public sealed class SilentSound(AudioClip clip, bool loops) : ISound
{
    public AudioClip Clip => clip;
    public bool Loops => loops;
    public bool IsPaused { get; private set; }
    public bool IsStopped { get; private set; }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;
    public void Stop() => IsStopped = true;

    public override string ToString() => $"{clip.Name}{(loops ? " again and again" : "")}{(IsStopped ? ", stopped" : IsPaused ? ", paused" : "")}";
}
