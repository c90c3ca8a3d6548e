using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Plays sounds; without a sound card nobody hears them.</summary>
internal sealed class SoundDevice : IDisposable
{
    // Of music, enough for a third of a second, so that a slow frame is not heard.
    private const int BufferedSamples = 16384;

    private readonly List<PlayingClip> _playing = [];

    // It takes longer than a picture may.
    private readonly Task _opening = Task.Run(static () =>
    {
        SoundLibrary.Silence();
        Raylib.InitAudioDevice();
        Raylib.SetAudioStreamBufferSizeDefault(BufferedSamples);
    });

    // A sound server that hangs never answers.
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

    /// <summary>Unpacks the music that will be heard next.</summary>
    public void Update()
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            if (!_playing[i].Update()) _playing.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        // The library waits for ever for a sound server that has gone, or hangs.
        _opening.ContinueWith(static _ =>
        {
            if (Raylib.IsAudioDeviceReady()) Raylib.CloseAudioDevice();
        }).Wait(500);
    }
}
