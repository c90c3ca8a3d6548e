using System;
using System.Collections.Generic;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class AudioSourceTests : IDisposable
{
    private readonly Speaker _speaker = new();
    private readonly EngineLoop _loop;

    public AudioSourceTests() => _loop = new EngineLoop(_speaker, new EngineOptions());

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_sound_goes_on_after_a_pause_and_falls_silent_with_its_object()
    {
        AudioSource source = new SceneObject("Radio").Add<AudioSource>();
        source.Play();
        source.Clip = new AudioClip(".ogg", []) { Name = "Song" };
        source.Play();
        source.Pause();
        source.Play();
        source.Play();
        source.Owner.Active = false;
        source.Play();

        Assert.Equal(["start Song", "pause", "resume", "stop", "start Song", "stop"], _speaker.Heard);
    }

    /// <summary>Notes what it is asked to play.</summary>
    private sealed class Speaker : IBackend, ISound
    {
        private readonly NullBackend _rest = new();

        public List<string> Heard { get; } = [];
        public double Clock => _rest.Clock;
        public Vector2 ScreenSize => _rest.ScreenSize;
        public GraphicsInfo Graphics => _rest.Graphics;

        public ISound Play(AudioClip clip, bool loops)
        {
            Heard.Add("start " + clip.Name);
            return this;
        }

        public void Pause() => Heard.Add("pause");
        public void Resume() => Heard.Add("resume");
        public void Stop() => Heard.Add("stop");
        public void Collect(List<RawInput> events) => _rest.Collect(events);
        public void Draw(FrameList frame) => _rest.Draw(frame);
        public void Dispose() { }
    }
}
