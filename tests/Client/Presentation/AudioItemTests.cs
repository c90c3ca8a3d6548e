/*
 * Checks the life of an AudioItem, from LoadRes through Init and playback to Destroy, by the
 * sounds that the silent backend records and the objects left below the audio root. AudioManager
 * is a shared instance, so each test gives it a fresh root and Dispose takes it away again.
 */
using System;
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class AudioItemTests : IDisposable
{
    private readonly ContentFolder _content = new(("Audio/Bell.sound", "sine 0.1"));
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;
    private readonly SceneObject _root;

    public AudioItemTests()
    {
        _loop = new EngineLoop(_backend, new EngineOptions());
        AudioManager.Instance.Init(_root = new SceneObject("AudioRoot"));
    }

    public void Dispose()
    {
        // Clear comes first, while the root and the engine loop still exist.
        AudioManager.Instance.Clear();
        AudioManager.Instance.Init(null);
        _loop.Dispose();
        _content.Dispose();
    }

    private static AudioItem Load(string name)
    {
        AudioItem item = new();
        item.LoadRes(name);
        return item;
    }

    [Fact]
    public void A_sound_plays_until_it_is_stopped_or_destroyed()
    {
        AudioItem bell = Load("Bell");
        bell.Play();
        Assert.Empty(_backend.Sounds);

        Assert.True(bell.Init(bPlay: true, bLoop: true));
        bell.Pause();
        bell.Play();
        bell.Stop();
        bell.Play();
        // Pausing and playing continues the same sound, whereas playing after Stop starts a second
        // one. Hence two entries for three effective calls of Play.
        Assert.Equal(["Bell again and again, stopped", "Bell again and again"], _backend.Sounds.Select(sound => sound.ToString()));
        bell.Destroy();
        bell.Play();
        Assert.True(_backend.Sounds is [_, { IsStopped: true }]);
        Assert.Empty(_root.Transform.Children);
    }

    [Fact]
    public void The_ID_of_a_destroyed_sound_is_not_used_again()
    {
        AudioItem missing = Load("Gong"), first = Load("Bell"), second = Load("Bell");
        Assert.False(missing.Init(true, false));
        first.Init(false, false);
        first.Destroy();
        second.Init(false, false);
        // The failed Init leaves the ID at 0 and Destroy resets it to 0, yet the next sound gets 2
        // and not the number just given up.
        Assert.Equal((0, 0, 2), (missing.id, first.id, second.id));
        Assert.Equal("Audio_2", _root.Transform.Children.Single().Name);
    }
}
