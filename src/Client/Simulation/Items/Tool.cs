using System;
using System.Text;

namespace Game;

/// <summary>An item that a role gets by staying next to it for some time. Picking it up can trigger the role's skills.</summary>
public sealed class Tool : Item
{
    private readonly Action _arrive;

    public Tool() : base(WorldObjectType.Tool, TagType.Tool, new ToolInfo()) => _arrive = Arrive;

    public new ToolInfo info => (ToolInfo)base.info;
    public new ToolModel model { get => (ToolModel)base.model; set => base.model = value; }

    public void FlyTo(Role role)
    {
        componentCatch.role = role;
        componentCatch.callback = _arrive;
        AddComponent(componentCatch, true);
    }

    private void Arrive()
    {
        Role? catcher = model.catcher;
        model.catcher = null;
        Remove();
        // Remove() has released the tool's cell. Mark it as occupied again, because no other tool may spawn where one was picked up.
        GameLogic.s_tools.Add(info.gridX, info.gridZ);
        catcher?.model.EndCatch();
    }

    protected override void Leave()
    {
        model.GiveUp();
        GameScene.s_gameTool.DestroyTool(this);
    }

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("t=").Append(id));
}
