namespace Game;

/// <summary>The view of a tool.</summary>
public class ToolView : WorldObjectView
{
    public new ToolModel model => (ToolModel)base.model;

    // Nothing to destroy: the view is pooled.
    public override void Destroy() { }
}
