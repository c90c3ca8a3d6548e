using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Which nodes the clips of a controller move, and how each state moves each of them. All animators with the controller share it.</summary>
internal sealed class MotionTable
{
    // By layer, state and node.
    private readonly NodeMotion?[][][] _motions;

    public MotionTable(AnimatorController controller)
    {
        IEnumerable<NodeMotion> all = controller.Clips.SelectMany(clip => clip.Motions);
        Nodes = [.. all.GroupBy(motion => motion.Node).Select(group => (group.Key, group.Aggregate((MovedParts)0, (parts, motion) => parts | motion.Parts)))];
        _motions = [.. controller.Layers.Select(layer => layer.States.Select(state =>
            Array.ConvertAll(Nodes, node => state.Clip.Motions.FirstOrDefault(motion => motion.Node == node.Name))).ToArray())];
    }

    public (string Name, MovedParts Parts)[] Nodes { get; }

    public NodeMotion? Motion(int layer, int state, int node) => _motions[layer][state][node];
}
