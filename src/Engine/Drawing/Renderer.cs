using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Base class for components that render a mesh, with one material per submesh.</summary>
public abstract class Renderer : Component
{
    /// <summary>The sorting layers for transparent objects, in drawing order.</summary>
    public static readonly IReadOnlyList<string> SortingLayers = ["Default", "Stage_particle", "Stage_screen", "Stage_default", "Stage_role"];

    private bool _ownsMaterials;

    /// <summary>The materials, which may be shared with other renderers.</summary>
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

    /// <summary>
    /// The first material. The first access replaces shared materials with copies, so that changes don't affect other renderers.
    /// </summary>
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

    /// <summary>Has no effect, because the engine has no light probes. Only exists because the game's code sets it.</summary>
    public bool UsesLightProbes { get; set; } = true;

    /// <summary>Has no effect, because the engine has no reflection probes. Only exists because the game's code sets it.</summary>
    public bool UsesReflectionProbes { get; set; } = true;

    /// <summary>One of <see cref="SortingLayers"/>. Unknown names select the first one.</summary>
    public string SortingLayer
    {
        get => SortingLayers[SortingLayerIndex];
        set => SortingLayerIndex = Math.Max(0, IndexOf(value));
    }

    public int SortingOrder { get; set; }

    internal int SortingLayerIndex { get; private set; }

    /// <summary>The mesh to render, or null if there is none.</summary>
    public abstract Mesh? Shape { get; }

    /// <summary>The transform from the mesh's space to world space.</summary>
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
