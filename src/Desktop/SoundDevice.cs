using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Plays sounds. Does nothing if there is no sound card.</summary>
internal sealed class SoundDevice : IDisposable
{
    // Enough for a third of a second, so that the music continues if a rendered frame takes too long.
    private const int BufferedSamples = 16384;

    private readonly List<PlayingClip> _playing = [];

    // Open the sound device in the background, because that takes longer than a rendered frame.
    private readonly Task _opening = Task.Run(static () =>
    {
        SoundLibrary.Silence();
        Raylib.InitAudioDevice();
        Raylib.SetAudioStreamBufferSizeDefault(BufferedSamples);
    });

    // The timeout for opening the sound device. If the sound server hangs, the device never opens.
    private readonly Task _patience = Task.Delay(3000);

    private bool IsOpen
    {
        get
        {
            Task.WaitAny(_opening, _patience);
            return _opening.IsCompleted && Raylib.IsAudioDeviceReady();
        }
    }

    public ISound? Play(AudioClip clip, bool loops)
    {
        if (!IsOpen) return null;
        PlayingClip playing = loops ? new PlayingMusic(clip) : new PlayingSound(clip);
        if (!playing.Begin())
        {
            EngineLog.Write(LogKind.Error, $"The sound \"{clip.Name}\" can't be played: export it again as OGG, WAV or MP3.");
            return null;
        }
        _playing.Add(playing);
        return playing;
    }

    /// <summary>Decodes the next part of the music and removes sounds that have ended.</summary>
    public void Update()
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            if (!_playing[i].Update()) _playing.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        // Don't wait longer than half a second: if the sound server has crashed or hangs, closing the device blocks forever.
        _opening.ContinueWith(static _ =>
        {
            if (Raylib.IsAudioDeviceReady()) Raylib.CloseAudioDevice();
        }).Wait(500);
    }
}
