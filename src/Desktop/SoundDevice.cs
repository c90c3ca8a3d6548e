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

    private readonly List<Playing> _playing = [];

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
        var playing = new Playing(clip, loops);
        if (!playing.IsValid)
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
        if (!IsOpen) return;
        foreach (Playing playing in _playing) playing.Stop();
        Update();
        Raylib.CloseAudioDevice();
    }

    private sealed unsafe class Playing : ISound
    {
        // Music reads from the clip's file.
        private readonly AudioClip _clip;
        private readonly bool _loops;

        // Only what loops is unpacked bit by bit: Raylib ends a stream when it has read its last bit, before anybody hears that.
        private readonly Music _music;
        private readonly Sound _sound;
        private readonly AudioStream _stream;
        private bool _paused;
        private bool _ended;

        public Playing(AudioClip clip, bool loops)
        {
            (_clip, _loops) = (clip, loops);
            using var suffix = clip.Suffix.ToAnsiBuffer();
            fixed (byte* file = clip.File)
            {
                if (loops)
                {
                    _music = Raylib.LoadMusicStreamFromMemory(suffix.AsPointer(), file, clip.File.Length);
                    _music.Looping = true;
                    // Raylib would look for the next sample for ever.
                    if (_music.FrameCount > 0) _stream = _music.Stream;
                    else Raylib.UnloadMusicStream(_music);
                }
                else
                {
                    Wave wave = Raylib.LoadWaveFromMemory(suffix.AsPointer(), file, clip.File.Length);
                    // Without a sample it would divide by zero.
                    if (wave.SampleCount > 0) _sound = Raylib.LoadSoundFromWave(wave);
                    Raylib.UnloadWave(wave);
                    _stream = _sound.Stream;
                }
            }
            Raylib.PlayAudioStream(_stream);
        }

        /// <summary>The clip's file could be read, and holds something.</summary>
        public bool IsValid => Raylib.IsAudioStreamValid(_stream);

        private bool IsPlaying => Raylib.IsAudioStreamPlaying(_stream);

        public void Pause()
        {
            if (_ended) return;
            _paused = true;
            Raylib.PauseAudioStream(_stream);
        }

        public void Resume()
        {
            if (_ended) return;
            _paused = false;
            Raylib.ResumeAudioStream(_stream);
        }

        public void Stop()
        {
            if (_ended) return;
            _paused = false;
            Raylib.StopAudioStream(_stream);
        }

        /// <summary>False once it has ended.</summary>
        public bool Update()
        {
            if (_loops) Raylib.UpdateMusicStream(_music);
            if (_paused || IsPlaying) return true;
            _ended = true;
            if (_loops) Raylib.UnloadMusicStream(_music);
            else Raylib.UnloadSound(_sound);
            GC.KeepAlive(_clip);
            return false;
        }
    }
}
