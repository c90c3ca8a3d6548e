/*
 * Converts single properties of a message to and from tagged wire values. MessageForm calls Of for
 * each tagged property while it builds a class's form, and Of picks the subclass that suits the
 * property's type. After that, MessageWriter calls Write on the fields in tag order, and
 * MessageReader calls Read whenever a key matches a field's tag and wire type. The fields hold
 * delegates and settings but no message data, so one instance serves all messages of its class.
 */
using System;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>
/// The low three bits of a key; the bits above them are the tag. Tag 2 with Bytes gives 2 * 8 + 2 =
/// 18. The reader rejects the undefined values 6 and 7.
/// </summary>
internal enum WireType
{
    Number = 0,
    Eight = 1,
    Bytes = 2,
    GroupStart = 3,
    GroupEnd = 4,
    Four = 5,
}

/// <summary>Serializes and deserializes one field of a message.</summary>
internal abstract class MessageField(TagAttribute tag, WireType wire)
{
    public readonly int Tag = tag.Tag;
    public readonly WireType Wire = wire;
    /// <summary>
    /// Only number and text fields look at this. An empty list writes nothing in either case.
    /// </summary>
    protected readonly bool _optional = tag.Optional;

    public abstract void Write(ProtocolMessage message, MessageWriter writer);

    public abstract void Read(ProtocolMessage message, MessageReader reader);

    public static MessageField Of(PropertyInfo property, TagAttribute tag)
    {
        Type value = property.PropertyType;
        // The accessor delegates take the message as their first argument, so TMessage is the
        // class that declares the property.
        Type[] ofMessage = [property.DeclaringType!];
        // List<int> has to be tested before IsGenericType, which is also true for it.
        // MessagesField can't take int, because its item type must be a ProtocolMessage.
        Type kind = value switch
        {
            _ when value == typeof(string) => typeof(TextField<>).MakeGenericType(ofMessage),
            _ when value == typeof(List<int>) => typeof(NumbersField<>).MakeGenericType(ofMessage),
            _ when value.IsGenericType => typeof(MessagesField<,>).MakeGenericType([.. ofMessage, value.GetGenericArguments()[0]]),
            _ => typeof(NumberField<,>).MakeGenericType([.. ofMessage, value]),
        };
        // The constructor is looked up at run time, so the subclasses must all keep the parameters
        // (PropertyInfo, TagAttribute).
        return (MessageField)Activator.CreateInstance(kind, property, tag)!;
    }
}

/// <summary>An integer, Boolean or enum field.</summary>
internal sealed class NumberField<TMessage, TValue>(PropertyInfo property, TagAttribute tag) : MessageField(tag, WireType.Number)
    where TMessage : ProtocolMessage where TValue : unmanaged
{
    private readonly Func<TMessage, TValue> _get = property.GetMethod!.CreateDelegate<Func<TMessage, TValue>>();
    private readonly Action<TMessage, TValue> _set = property.SetMethod!.CreateDelegate<Action<TMessage, TValue>>();

    public override void Write(ProtocolMessage message, MessageWriter writer)
    {
        TValue value = _get((TMessage)message);
        // BitCast throws if the sizes differ, so the size selects the type; an int-based enum
        // takes the int arm. Negative ints are sign-extended, and the cast in Read restores them:
        // -1 becomes -1L and then -1 again.
        long number = Unsafe.SizeOf<TValue>() switch
        {
            sizeof(bool) => Unsafe.BitCast<TValue, byte>(value),
            sizeof(int) => Unsafe.BitCast<TValue, int>(value),
            _ => Unsafe.BitCast<TValue, long>(value),
        };
        if (!_optional || number != 0) writer.Number(Tag, number);
    }

    public override void Read(ProtocolMessage message, MessageReader reader)
    {
        long number = reader.Number();
        _set((TMessage)message, Unsafe.SizeOf<TValue>() switch
        {
            sizeof(bool) => Unsafe.BitCast<bool, TValue>(number != 0),
            sizeof(int) => Unsafe.BitCast<int, TValue>((int)number),
            _ => Unsafe.BitCast<long, TValue>(number),
        });
    }
}

internal sealed class TextField<TMessage>(PropertyInfo property, TagAttribute tag) : MessageField(tag, WireType.Bytes)
    where TMessage : ProtocolMessage
{
    private readonly Func<TMessage, string?> _get = property.GetMethod!.CreateDelegate<Func<TMessage, string?>>();
    private readonly Action<TMessage, string> _set = property.SetMethod!.CreateDelegate<Action<TMessage, string>>();

    public override void Write(ProtocolMessage message, MessageWriter writer)
    {
        // Null and empty text look the same on the wire, so a null in a field that isn't optional
        // is read back as an empty string.
        string text = _get((TMessage)message) ?? "";
        if (!_optional || text.Length > 0) writer.Text(Tag, text);
    }

    public override void Read(ProtocolMessage message, MessageReader reader) => _set((TMessage)message, reader.Text());
}

internal sealed class NumbersField<TMessage>(PropertyInfo property, TagAttribute tag) : MessageField(tag, WireType.Number)
    where TMessage : ProtocolMessage
{
    private readonly Func<TMessage, List<int>> _get = property.GetMethod!.CreateDelegate<Func<TMessage, List<int>>>();

    public override void Write(ProtocolMessage message, MessageWriter writer)
    {
        // Each number gets its own key, so [4, 7] is written as two fields with the same tag.
        foreach (int number in _get((TMessage)message)) writer.Number(Tag, number);
    }

    /// <summary>
    /// Runs once per number and appends to the list that the message already has, which is why the
    /// target message must start out empty.
    /// </summary>
    public override void Read(ProtocolMessage message, MessageReader reader) => _get((TMessage)message).Add((int)reader.Number());
}

internal sealed class MessagesField<TMessage, TItem>(PropertyInfo property, TagAttribute tag) : MessageField(tag, WireType.Bytes)
    where TMessage : ProtocolMessage where TItem : ProtocolMessage
{
    private readonly Func<TMessage, List<TItem>> _get = property.GetMethod!.CreateDelegate<Func<TMessage, List<TItem>>>();
    /// <summary>
    /// Looked up while the outer form is still being built and isn't in the cache yet, so a message
    /// class can't contain itself, even indirectly.
    /// </summary>
    private readonly MessageForm _form = MessageForm.Of(typeof(TItem));

    public override void Write(ProtocolMessage message, MessageWriter writer)
    {
        foreach (TItem item in _get((TMessage)message)) writer.Message(Tag, _form, item);
    }

    public override void Read(ProtocolMessage message, MessageReader reader)
    {
        var item = (TItem)_form.New();
        // The item joins the list before it is read. If its data is malformed, a partly filled
        // item stays there, and the reader reports failure for the whole message.
        _get((TMessage)message).Add(item);
        reader.Message(_form, item);
    }
}
