/*
 * Builds a field table for each message class by reflection and caches it, so that the reflection
 * cost isn't paid per message. MessageWriter walks Fields, while the reading side creates messages
 * with New and looks up incoming tags with Find.
 */
using System;
using System.Collections.Concurrent;
using System.Linq;
using System.Reflection;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>The wire format of a message class: its fields, ordered by tag.</summary>
internal sealed class MessageForm
{
    private static readonly ConcurrentDictionary<Type, MessageForm> s_forms = [];

    private readonly MessageField[] _byTag;

    public readonly Func<ProtocolMessage> New;
    public readonly MessageField[] Fields;

    private MessageForm(Type type)
    {
        New = typeof(MessageForm).GetMethod(nameof(Make), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).CreateDelegate<Func<ProtocolMessage>>();
        Fields = [.. type.GetProperties()
            .Select(p => (Property: p, Tag: p.GetCustomAttribute<TagAttribute>()))
            .Where(p => p.Tag != null).OrderBy(p => p.Tag!.Tag)
            .Select(p => MessageField.Of(p.Property, p.Tag!))];
        // Sorting put the highest tag last, so the array covers 0 up to that tag. Tags 1 and 2
        // give three slots, and slot 0 stays null.
        _byTag = new MessageField[Fields.Length == 0 ? 0 : Fields[^1].Tag + 1];
        foreach (MessageField field in Fields) _byTag[field.Tag] = field;
    }

    /// <summary>
    /// The argument of GetOrAdd is evaluated first, so the lookup before it avoids building a form
    /// again. If two threads build the same form, both get the one that was stored.
    /// </summary>
    public static MessageForm Of(Type type) => s_forms.TryGetValue(type, out MessageForm? form) ? form : s_forms.GetOrAdd(type, new MessageForm(type));

    /// <summary>Returns the wire format of the message class with this name, or null if there is no such class. For scripts.</summary>
    public static MessageForm? Of(string name)
    {
        Type? type = typeof(MessageForm).Assembly.GetType($"{typeof(MessageForm).Namespace}.{name}");
        return type is { IsSealed: true } && type.IsSubclassOf(typeof(ProtocolMessage)) ? Of(type) : null;
    }

    /// <summary>
    /// The tag comes from received data and can be huge, so it is compared as unsigned before it is
    /// used as an index.
    /// </summary>
    public MessageField? Find(ulong tag) => tag < (ulong)_byTag.Length ? _byTag[tag] : null;

    private static T Make<T>() where T : ProtocolMessage, new() => new();
}
