using System;

namespace QVEngine;

/// <summary>An operation that takes longer than a frame.</summary>
public class Task
{
    public virtual void Run() => throw new InvalidOperationException("Not Implement");
}
