using System;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>An audio clip that is being played.</summary>
internal abstract class PlayingClip : ISound
{
    private bool _paused;
    private bool _ended;

    /// <summary>The Raylib stream that plays the clip. It is invalid if the clip's file is empty or can't be decoded.</summary>
    protected abstract AudioStream Stream { get; }

    /// <summary>Starts playing. Returns false if the clip has no valid audio data.</summary>
    public bool Begin()
    {
        Raylib.PlayAudioStream(Stream);
        return Raylib.IsAudioStreamValid(Stream);
    }

    public void Pause()
    {
        if (_ended) return;
        _paused = true;
        Raylib.PauseAudioStream(Stream);
    }

    public void Resume()
    {
        if (_ended) return;
        _paused = false;
        Raylib.ResumeAudioStream(Stream);
    }

    public void Stop()
    {
        if (_ended) return;
        _paused = false;
        Raylib.StopAudioStream(Stream);
    }

    /// <summary>Must be called regularly. When playback has ended, frees the decoded audio data and returns false.</summary>
    public virtual bool Update()
    {
        if (_paused || Raylib.IsAudioStreamPlaying(Stream)) return true;
        _ended = true;
        Unload();
        return false;
    }

    protected abstract void Unload();
}

/// <summary>A clip that plays once. It is decoded completely in advance, because Raylib cuts off the end of streamed clips.</summary>
internal sealed unsafe class PlayingSound(AudioClip clip) : PlayingClip
{
    private readonly Sound _sound = Load(clip);

    protected override AudioStream Stream => _sound.Stream;

    protected override void Unload() => Raylib.UnloadSound(_sound);

    private static Sound Load(AudioClip clip)
    {
        using var suffix = clip.Suffix.ToAnsiBuffer();
        fixed (byte* file = clip.File)
        {
            Wave wave = Raylib.LoadWaveFromMemory(suffix.AsPointer(), file, clip.File.Length);
            // Raylib divides by zero if a clip has no samples.
            Sound sound = wave.SampleCount > 0 ? Raylib.LoadSoundFromWave(wave) : default;
            Raylib.UnloadWave(wave);
            return sound;
        }
    }
}

/// <summary>A clip that plays in a loop and is decoded while it plays.</summary>
internal sealed unsafe class PlayingMusic(AudioClip clip) : PlayingClip
{
    private readonly Music _music = Load(clip);

    protected override AudioStream Stream => _music.Stream;

    public override bool Update()
    {
        Raylib.UpdateMusicStream(_music);
        return base.Update();
    }

    protected override void Unload()
    {
        Raylib.UnloadMusicStream(_music);
        // The stream reads the clip's file from memory. KeepAlive prevents the garbage collector from freeing that memory too early.
        GC.KeepAlive(clip);
    }

    private static Music Load(AudioClip clip)
    {
        using var suffix = clip.Suffix.ToAnsiBuffer();
        fixed (byte* file = clip.File)
        {
            Music music = Raylib.LoadMusicStreamFromMemory(suffix.AsPointer(), file, clip.File.Length);
            music.Looping = true;
            if (music.FrameCount > 0) return music;
            // Don't play a clip without samples: Raylib would search for the next sample in an endless loop.
            Raylib.UnloadMusicStream(music);
            return default;
        }
    }
}
