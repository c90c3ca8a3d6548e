using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>The nodes of an animator, each with its rest pose, its current pose, and its pose before the current cross-fade.</summary>
internal sealed class AnimatorPose
{
    private struct Values
    {
        public Vector3 At;
        public Quaternion Turn;
        public Vector3 Scale;
        public Vector4 Colour;
        public float Alpha;
        public bool Active;
    }

    private struct Node
    {
        public Transform? Transform;
        public Widget? Widget;
        public Panel? Panel;
        public Values Rest;
        public Values Shown;
        public Values Before;
    }

    private readonly MotionTable _table;
    private readonly Node[] _nodes;

    public AnimatorPose(MotionTable table)
    {
        _table = table;
        _nodes = new Node[table.Nodes.Length];
    }

    /// <summary>Whether the rest pose has been stored.</summary>
    public bool HasBegun { get; private set; }

    public void Begin(Animator animator)
    {
        HasBegun = true;
        for (int i = 0; i < _nodes.Length; i++)
        {
            if (animator.FindNode(_table.Nodes[i].Name) is { } found) _nodes[i] = Read(found);
        }
    }

    /// <summary>Stores the current pose as the start of a cross-fade.</summary>
    public void Keep()
    {
        for (int i = 0; i < _nodes.Length; i++) _nodes[i].Before = _nodes[i].Shown;
    }

    /// <summary>Restores the rest pose of all nodes.</summary>
    public void Release()
    {
        for (int i = 0; i < _nodes.Length; i++) Write(_nodes[i], _nodes[i].Rest, _table.Nodes[i].Parts);
    }

    /// <summary>Calculates the pose and applies it to the nodes.</summary>
    /// <param name="states">For each layer: the index of its state, the time in seconds within the state's clip, and the layer's weight.</param>
    /// <param name="share">The progress of the cross-fade, from 0 to 1.</param>
    public void Show(ReadOnlySpan<(int State, float Second, float Weight)> states, float share)
    {
        for (int i = 0; i < _nodes.Length; i++)
        {
            ref Node node = ref _nodes[i];
            if (!node.Transform.Exists()) continue;
            Values values = node.Rest;
            for (int layer = 0; layer < states.Length; layer++)
            {
                (int state, float second, float weight) = states[layer];
                if (weight > 0 && _table.Motion(layer, state, i) is { } motion) Apply(ref values, node.Rest, motion, second, MathF.Min(weight, 1));
            }
            if (share < 1) values = Mix(node.Before, values, Ease.Smooth.Apply(share));
            node.Shown = values;
            Write(node, values, _table.Nodes[i].Parts);
        }
    }

    private static Node Read(SceneObject o)
    {
        Node node = new() { Transform = o.Transform, Widget = o.Get<Widget>(), Panel = o.Get<Panel>() };
        Color colour = node.Widget?.Color ?? Color.White;
        node.Rest = node.Shown = new Values
        {
            At = o.Transform.LocalPosition,
            Turn = o.Transform.LocalRotation,
            Scale = o.Transform.LocalScale,
            Colour = (Vector4)colour,
            Alpha = node.Widget?.Alpha ?? node.Panel?.Alpha ?? 1,
            Active = o.Active,
        };
        return node;
    }

    private static void Apply(ref Values values, Values rest, NodeMotion motion, float second, float weight)
    {
        Values moved = values;
        if (motion.IsFixed) (rest.At, rest.Turn, rest.Scale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        if (motion.At != null) moved.At = rest.At + motion.At.At(second).AsVector3();
        if (motion.Turn != null) moved.Turn = Rotations.FromEuler(motion.Turn.At(second).AsVector3()) * rest.Turn;
        if (motion.Scale != null) moved.Scale = rest.Scale * motion.Scale.At(second).AsVector3();
        if (motion.Colour != null) moved.Colour = motion.Colour.At(second);
        if (motion.Alpha != null) moved.Alpha = motion.Alpha.At(second).X;
        if (motion.Active != null) moved.Active = motion.Active.At(second).X > 0.5f;
        values = weight < 1 ? Mix(values, moved, weight) : moved;
    }

    private static Values Mix(in Values from, in Values to, float share) => new()
    {
        At = Vector3.Lerp(from.At, to.At, share),
        Turn = Quaternion.Lerp(from.Turn, to.Turn, share),
        Scale = Vector3.Lerp(from.Scale, to.Scale, share),
        Colour = Vector4.Lerp(from.Colour, to.Colour, share),
        Alpha = from.Alpha + (to.Alpha - from.Alpha) * share,
        Active = to.Active,
    };

    private static void Write(in Node node, in Values values, MovedParts parts)
    {
        if (!node.Transform.Exists()) return;
        if ((parts & MovedParts.At) != 0) node.Transform.LocalPosition = values.At;
        if ((parts & MovedParts.Turn) != 0) node.Transform.LocalRotation = values.Turn;
        if ((parts & MovedParts.Scale) != 0) node.Transform.LocalScale = values.Scale;
        if ((parts & MovedParts.Colour) != 0 && node.Widget != null) node.Widget.Color = (Color)values.Colour;
        if ((parts & MovedParts.Alpha) != 0)
        {
            if (node.Widget != null) node.Widget.Alpha = values.Alpha;
            else if (node.Panel != null) node.Panel.Alpha = values.Alpha;
        }
        // Change the active state last, as this calls OnEnable or OnDisable, which should see the node in its new pose.
        if ((parts & MovedParts.Active) != 0) node.Transform.Owner.Active = values.Active;
    }
}
