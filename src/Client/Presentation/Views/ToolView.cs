namespace Game;

/// <summary>Shows a tool, which stands until somebody draws it to himself.</summary>
public class ToolView : WorldObjectView
{
    public new ToolModel model => (ToolModel)base.model;

    // Its pool keeps the picture.
    public override void Destroy() { }
}
