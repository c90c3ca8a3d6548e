using System;

namespace QVEngine;

/// <summary>Base class for operations that take longer than one rendered frame.</summary>
public class Task
{
    public virtual void Run() => throw new InvalidOperationException("Not Implement");
}
