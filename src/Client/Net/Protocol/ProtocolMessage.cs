using System;
using System.Collections.Generic;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>
/// What travels between clients and servers. The classes are the protocol: each property that goes over the wire says
/// under which tag, and the codec reads the rest from its type. Servers know the same names and tags.
/// </summary>
public abstract class ProtocolMessage
{
    /// <summary>Fields that this client doesn't know, as they came: they go out again with the message.</summary>
    internal List<byte>? Unknown;
}

/// <param name="optional">Left out while it holds its default.</param>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class TagAttribute(int tag, bool optional = false) : Attribute
{
    public int Tag => tag;
    public bool Optional => optional;
}
