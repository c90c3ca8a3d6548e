using System;

namespace QVEngine;

/// <summary>The base of operations that take longer than one rendered frame.</summary>
public class Task
{
    public virtual void Run() => throw new InvalidOperationException("Not Implement");
}
