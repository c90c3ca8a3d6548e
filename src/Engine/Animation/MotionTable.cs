using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Lists the nodes that a controller animates, with their tracks in each state. Shared by all animators with this controller.</summary>
internal sealed class MotionTable
{
    // Indexed by layer, state and node.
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
