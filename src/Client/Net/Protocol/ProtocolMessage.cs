using System;
using System.Collections.Generic;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>
/// A message between client and server. The derived classes define the protocol: a property with a <see cref="TagAttribute"/> is
/// sent under that tag, encoded according to its type. Servers use the same names and tags.
/// </summary>
public abstract class ProtocolMessage
{
    /// <summary>Received fields that this version doesn't know, still encoded. They are included if the message is sent again.</summary>
    internal List<byte>? Unknown;
}

/// <param name="optional">Whether messages omit the field if it has its default value.</param>
[AttributeUsage(AttributeTargets.Property)]
internal sealed class TagAttribute(int tag, bool optional = false) : Attribute
{
    public int Tag => tag;
    public bool Optional => optional;
}
