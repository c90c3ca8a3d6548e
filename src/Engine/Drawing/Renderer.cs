using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Shows something in the scene with one material for each part of it.</summary>
public abstract class Renderer : Component
{
    /// <summary>Layers of drawing, the lowest first.</summary>
    public static readonly IReadOnlyList<string> SortingLayers = ["Default", "Stage_particle", "Stage_screen", "Stage_default", "Stage_role"];

    private bool _ownsMaterials;

    /// <summary>Materials that other renderers may use too.</summary>
    public Material?[] SharedMaterials
    {
        get;
        set
        {
            field = value;
            _ownsMaterials = false;
        }
    } = [];

    [NotStored]
    public Material? SharedMaterial
    {
        get => SharedMaterials.Length > 0 ? SharedMaterials[0] : null;
        set => SharedMaterials = [value];
    }

    /// <summary>The first material as this renderer's own copy, made when it is first asked for.</summary>
    [NotStored]
    public Material? Material
    {
        get
        {
            if (_ownsMaterials || SharedMaterials.Length == 0) return SharedMaterial;
            SharedMaterials = Array.ConvertAll(SharedMaterials, material => material?.Copy());
            _ownsMaterials = true;
            return SharedMaterial;
        }
        set => SharedMaterial = value;
    }

    public bool CastsShadow { get; set; } = true;
    public bool ReceivesShadow { get; set; } = true;

    /// <summary>Kept for scripts; one sun lights everything.</summary>
    public bool UsesLightProbes { get; set; } = true;

    /// <summary>Kept for scripts; nothing mirrors its surroundings.</summary>
    public bool UsesReflectionProbes { get; set; } = true;

    /// <summary>One of <see cref="SortingLayers"/>; another name counts as the first.</summary>
    public string SortingLayer
    {
        get => SortingLayers[SortingLayerIndex];
        set => SortingLayerIndex = Math.Max(0, IndexOf(value));
    }

    public int SortingOrder { get; set; }

    internal int SortingLayerIndex { get; private set; }

    /// <summary>What it shows, in the space of its object; none when there is nothing to show.</summary>
    public abstract Mesh? Shape { get; }

    /// <summary>From the space of the shape into the scene.</summary>
    internal virtual Matrix4x4 Placement => Transform.LocalToWorld;

    protected internal override void OnEnable() => World.Current.Visible.Renderers.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.Renderers.Remove(this);

    private static int IndexOf(string layer)
    {
        for (int i = 0; i < SortingLayers.Count; i++)
        {
            if (SortingLayers[i] == layer) return i;
        }
        return -1;
    }
}
