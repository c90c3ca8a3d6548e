/*
 * Start takes an idle Order or creates one, stores the argument in it and passes its Fire callback
 * to a timer, after which the Order becomes idle again.
 */
using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Executes parts of an effect after a delay. Reuses the timer callbacks, to avoid allocations.</summary>
internal sealed class Delays<T>(FramerType type, Action<T> act)
{
    private readonly Stack<Order> _idle = [];

    public void Start(int frames, T what)
    {
        if (!_idle.TryPop(out Order? order)) order = new(_idle, act);
        order.What = what;
        FramerUtil.CreateFramer(type, frames, order.Fire, Framer.Piority.Default, 1, false);
    }

    private sealed class Order
    {
        public readonly Action Fire;
        public T? What;

        public Order(Stack<Order> idle, Action<T> act) => Fire = () =>
        {
            // Empty and release the order before calling act, so that act can call Start and reuse
            // it.
            T what = What!;
            What = default;
            idle.Push(this);
            act(what);
        };
    }
}
