namespace Zorva.Engine;

/// <summary>Controls a sound that is being played. After the sound has ended, the methods have no effect.</summary>
public interface ISound
{
    void Pause();
    void Resume();
    void Stop();
}
