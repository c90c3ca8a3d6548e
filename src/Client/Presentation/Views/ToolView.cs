namespace Game;

public class ToolView : WorldObjectView
{
    public new ToolModel model => (ToolModel)base.model;

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }
}
