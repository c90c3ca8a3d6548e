using Zorva.Engine;

namespace Game;

/// <summary>Makes particles and meshes part of the UI, so that they are drawn in the right order relative to other widgets.</summary>
public class UIDCContainer : Widget
{
    public Renderer?[] mRenderers = [null];
    public int lastRenderQueue = -1, lastSortingOrder = -1;
    private Material? mMat;

    [NotStored]
    public Renderer?[] renderers
    {
        get => mRenderers;
        set
        {
            mRenderers = value;
            UpdateRenderers();
        }
    }

    /// <summary>
    /// A placeholder named after the first renderer's material, or null if there is no such material. It isn't used for drawing.
    /// </summary>
    public override Material? Material
    {
        get
        {
            if (mMat != null || mRenderers is not [{ SharedMaterial: { } shared }, ..]) return mMat;
            return mMat = new Material(null) { Name = "Fake " + shared.Name };
        }
    }

    protected override void OnCreate()
    {
        if (mRenderers is [null, ..]) mRenderers[0] = Owner.Get<Renderer>();
    }

    /// <summary>Replaces the first renderer with the one on this widget's own scene object.</summary>
    public void FindRenderer()
    {
        if (mRenderers.Length > 0) mRenderers[0] = Owner.Get<Renderer>();
        UpdateRenderers();
    }

    public void UpdateRenderers()
    {
        DropMaterial();
        MarkAsChanged();
    }

    protected override void OnRender()
    {
        if (RenderQueue == lastRenderQueue && SortingOrder == lastSortingOrder) return;
        (lastRenderQueue, lastSortingOrder) = (RenderQueue, SortingOrder);
        foreach (Renderer? renderer in mRenderers)
        {
            if (!renderer.Exists()) continue;
            foreach (Material? material in renderer.SharedMaterials)
            {
                if (material != null) material.RenderQueue = RenderQueue;
            }
            renderer.SortingOrder = SortingOrder;
        }
    }

    public override void MarkAsChanged()
    {
        lastRenderQueue = -1;
        base.MarkAsChanged();
    }

    protected override void OnDisable()
    {
        lastRenderQueue = lastSortingOrder = -1;
        DropMaterial();
    }

    protected override void OnDestroy()
    {
        DropMaterial();
        mRenderers = [];
    }

    protected override void Paint(Painter2D painter, in WidgetPlace place) { }

    private void DropMaterial()
    {
        mMat?.Destroy();
        mMat = null;
    }
}
