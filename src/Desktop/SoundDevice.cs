using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Plays sounds; without a sound card nobody hears them.</summary>
internal sealed class SoundDevice : IDisposable
{
    // Enough for a third of a second, so that a slow frame is not heard.
    private const int BufferedSamples = 16384;

    private readonly List<Playing> _playing = [];

    // It takes longer than a picture may.
    private readonly Task _opening = Task.Run(static () =>
    {
        SoundLibrary.Silence();
        Raylib.InitAudioDevice();
        Raylib.SetAudioStreamBufferSizeDefault(BufferedSamples);
    });

    public ISound? Play(AudioClip clip, bool loops)
    {
        _opening.Wait();
        if (!Raylib.IsAudioDeviceReady()) return null;
        var playing = new Playing(clip, loops);
        if (!playing.IsPlaying)
        {
            EngineLog.Write(LogKind.Error, $"The sound \"{clip.Name}\" can't be played: export it again as OGG, WAV or MP3.");
            return null;
        }
        _playing.Add(playing);
        return playing;
    }

    /// <summary>Unpacks what will be heard next.</summary>
    public void Update()
    {
        for (int i = _playing.Count - 1; i >= 0; i--)
        {
            if (!_playing[i].Update()) _playing.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        _opening.Wait();
        foreach (Playing playing in _playing) playing.Stop();
        Update();
        if (Raylib.IsAudioDeviceReady()) Raylib.CloseAudioDevice();
    }

    private sealed unsafe class Playing : ISound
    {
        // The stream reads from the clip's file.
        private readonly AudioClip _clip;
        private readonly Music _stream;
        private bool _paused;
        private bool _ended;

        public Playing(AudioClip clip, bool loops)
        {
            _clip = clip;
            using var suffix = clip.Suffix.ToAnsiBuffer();
            fixed (byte* file = clip.File) _stream = Raylib.LoadMusicStreamFromMemory(suffix.AsPointer(), file, clip.File.Length);
            _stream.Looping = loops;
            Raylib.PlayMusicStream(_stream);
        }

        public bool IsPlaying => Raylib.IsMusicStreamPlaying(_stream);

        public void Pause()
        {
            if (_ended) return;
            _paused = true;
            Raylib.PauseMusicStream(_stream);
        }

        public void Resume()
        {
            if (_ended) return;
            _paused = false;
            Raylib.ResumeMusicStream(_stream);
        }

        public void Stop()
        {
            if (_ended) return;
            _paused = false;
            Raylib.StopMusicStream(_stream);
        }

        /// <summary>False once it has ended.</summary>
        public bool Update()
        {
            Raylib.UpdateMusicStream(_stream);
            if (_paused || IsPlaying) return true;
            _ended = true;
            Raylib.UnloadMusicStream(_stream);
            GC.KeepAlive(_clip);
            return false;
        }
    }
}
