namespace Zorva.Engine;

/// <summary>A playing sound. It may already have ended.</summary>
public interface ISound
{
    void Pause();
    void Resume();
    void Stop();
}
