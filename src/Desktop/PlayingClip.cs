using System;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A clip that was started.</summary>
internal abstract class PlayingClip : ISound
{
    private bool _paused;
    private bool _ended;

    /// <summary>None where the clip's file can't be read, or holds nothing.</summary>
    protected abstract AudioStream Stream { get; }

    /// <summary>False when there is nothing to play.</summary>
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

    /// <summary>False once it has ended.</summary>
    public virtual bool Update()
    {
        if (_paused || Raylib.IsAudioStreamPlaying(Stream)) return true;
        _ended = true;
        Unload();
        return false;
    }

    protected abstract void Unload();
}

/// <summary>Plays once, and is unpacked as a whole: of what is unpacked bit by bit, Raylib leaves out the last one.</summary>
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
            // Without a sample Raylib would divide by zero.
            Sound sound = wave.SampleCount > 0 ? Raylib.LoadSoundFromWave(wave) : default;
            Raylib.UnloadWave(wave);
            return sound;
        }
    }
}

/// <summary>Plays again and again, and is unpacked bit by bit.</summary>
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
        // Until now it was read from the clip's file.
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
            // Raylib would look for the next sample for ever.
            Raylib.UnloadMusicStream(music);
            return default;
        }
    }
}
