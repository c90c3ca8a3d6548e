using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>
/// Implements the option --show, which displays a template in the scene "Show". Normally, the template is animated. With --time, paused
/// copies appear side by side, one for each given time.
/// </summary>
internal sealed class Showcase : Behaviour
{
    // The offset between neighbouring copies of the template. It is diagonal in the scene, so that they appear side by side on the screen.
    private static readonly Vector3 s_step = new(1.42f, 0, 1.42f);
    private const float Again = 2;
    private const float Frame = 1 / 60f;

    private readonly List<Animator> _animators = [];
    private readonly List<ParticleSystem> _particles = [];
    private string? _state;
    private float _second;
    private bool _isHalted;

    public static void Show(ProgramOptions options)
    {
        string name = options.Show!;
        SceneObject? map = Resources.Load<SceneObject>($"Prefab/Config/Environment/{name}_Scene_{options.Variant}");
        SceneObject template = map ?? Resources.Load<SceneObject>(name)
            ?? throw new ArgumentException(options.Variant > 1
                ? $"There is no map named \"{name}\" with the variant {options.Variant}."
                : $"There is no model or map named \"{name}\". Valid names look like Prefab/Character/Blade or Map1.");
        if (options.State is { } state) CheckState(template, state);
        Vector3 middle = map != null ? ShowAll(name, options.Variant) : default;
        int count = Math.Max(1, options.Times.Count);
        for (int i = 0; i < count; i++)
        {
            // UI panels that float in the scene need the parent "Displays" and must face the camera.
            SceneObject? displays = template.Get<Panel>() != null ? Scene.Find("Displays") : null;
            SceneObject copy = template.Copy(displays);
            copy.Active = true;
            copy.Transform.Position = map != null ? -middle : s_step * (i - (count - 1) / 2f);
            // Most models face away from the camera. Turn them towards it, slightly to one side.
            if (map == null) copy.Transform.Euler = displays != null ? Camera.Main!.Transform.Euler : new Vector3(0, 150, 0);
            Showcase showcase = copy.Add<Showcase>();
            showcase.Begin(options.State);
            if (i < options.Times.Count) showcase.Halt(options.Times[i]);
        }
    }

    private static void CheckState(SceneObject template, string state)
    {
        List<string> states = [.. template.Below<Animator>(includeInactive: true).SelectMany(animator => animator.Controller?.StateNames ?? [])];
        if (!states.Contains(state)) throw new ArgumentException($"{template.Name} has no state named \"{state}\"{NearestName.Offer(state, states)}");
    }

    /// <summary>Hides the scene's own ground, and zooms the camera out until the whole map is visible.</summary>
    /// <returns>The centre of the map, relative to its corner.</returns>
    private static Vector3 ShowAll(string name, int variant)
    {
        Scene.Find("Ground")!.Active = false;
        CollideConfigAsset map = Resources.Load<CollideConfigAsset>(GameConfig.MapPath(name, variant))!;
        Vector3 middle = new Vector3(map.gridLenX, 0, map.gridLenZ) / Fix.IR / 2;
        Camera camera = Scene.FindTag("MainCamera")!.Get<Camera>()!;
        camera.KeepsWidth = true;
        camera.Fit(new Bounds(-middle, middle));
        return middle;
    }

    protected override void OnCreate()
    {
        Owner.Below(_animators, includeInactive: true);
        Owner.Below(_particles, includeInactive: true);
    }

    protected override void OnUpdate()
    {
        if (_isHalted) return;
        _second += Time.Delta;
        Pose();
        if (_second >= Again && !_particles.Exists(particles => particles.Loops)) Begin(_state);
    }

    private void Begin(string? state)
    {
        _state = state;
        _second = 0;
        foreach (ParticleSystem particles in _particles) particles.Play();
        Pose();
    }

    /// <summary>Forces every animator that has the requested state to stay in it, regardless of its controller's transitions.</summary>
    private void Pose()
    {
        foreach (Animator animator in _animators)
        {
            if (_state == null || !animator.HasState(0, _state)) continue;
            animator.Speed = 0;
            animator.Play(_state);
            animator.ReplaySeconds(0, _second);
        }
    }

    private void Halt(float second)
    {
        // Advance in small steps instead of a single one, because the animation of one part may activate another part.
        for (float delta = 0; _second < second || delta == 0; _second += delta)
        {
            Pose();
            delta = MathF.Max(MathF.Min(Frame, second - _second), 1e-6f);
            foreach (Animator animator in _animators) animator.Advance(delta);
            foreach (ParticleSystem particles in _particles) particles.Advance(delta);
        }
        Pose();
        foreach (Animator animator in _animators) animator.Speed = 0;
        foreach (ParticleSystem particles in _particles) particles.Speed = 0;
        _isHalted = true;
    }
}
