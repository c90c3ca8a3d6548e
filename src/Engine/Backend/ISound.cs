namespace Zorva.Engine;

/// <summary>A clip that was started. It may have ended by itself.</summary>
public interface ISound
{
    void Pause();
    void Resume();
    void Stop();
}
