/*
 * Checks how playing, pausing and hiding an object change the sounds that reach the backend. The
 * test drives one source step by step and compares Heard, the backend's sounds as text, after the
 * steps.
 */
using System;
using System.Linq;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;

    public AudioSourceTests() => _loop = new EngineLoop(_backend, new EngineOptions());

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_sound_can_be_paused_and_resumed_and_stops_when_its_object_is_hidden()
    {
        AudioSource source = new SceneObject("Radio").Add<AudioSource>();
        // There is no clip yet, so this call must add no sound: the first check finds just the
        // paused song.
        source.Play();
        source.Clip = new AudioClip(".ogg", []) { Name = "Song" };
        source.Play();
        source.Pause();
        Assert.Equal(["Song, paused"], Heard);
        source.Play();
        Assert.Equal(["Song"], Heard);
        // Playing while the song still runs stops the old sound and starts a second one.
        source.Play();
        Assert.Equal(["Song, stopped", "Song"], Heard);
        source.Owner.Active = false;
        source.Play();
        Assert.Equal(["Song, stopped", "Song, stopped"], Heard);
    }

    private string[] Heard => [.. _backend.Sounds.Select(sound => sound.ToString())];
}
