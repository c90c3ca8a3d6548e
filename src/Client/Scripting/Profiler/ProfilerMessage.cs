using System;
using System.IO;
using com.quorvanel.zorva.protocol.game;

namespace QVEngine.LuaProfiler;

/// <summary>Thrown if received data isn't a valid message.</summary>
public sealed class ProtocolBufferException(string message) : Exception(message);

/// <summary>
/// Base class for the messages of the profiler connection. Unlike the messages of online battles, they don't keep unknown fields.
/// </summary>
public abstract class ProfilerMessage<T> where T : ProfilerMessage<T>, new()
{
    public static void Serialize(Stream stream, T instance)
    {
        using MemoryStream bytes = ProfilerWriter.Write(instance.Write);
        bytes.WriteTo(stream);
    }

    public static byte[] SerializeToBytes(T instance)
    {
        using MemoryStream bytes = ProfilerWriter.Write(instance.Write);
        return bytes.ToArray();
    }

    public static void SerializeLengthDelimited(Stream stream, T instance)
    {
        using MemoryStream bytes = ProfilerWriter.Write(instance.Write);
        Varint.Write(stream, (ulong)bytes.Length);
        bytes.WriteTo(stream);
    }

    public static T Deserialize(Stream stream) => Deserialize(stream, new T());

    /// <summary>Reads a message that extends to the end of the stream.</summary>
    public static T Deserialize(Stream stream, T instance)
    {
        new ProfilerReader(stream).Rest(instance);
        return instance;
    }

    public static T Deserialize(byte[] buffer) => Deserialize(buffer, new T());

    public static T Deserialize(byte[] buffer, T instance)
    {
        using MemoryStream stream = new(buffer);
        return Deserialize(stream, instance);
    }

    public static T DeserializeLengthDelimited(Stream stream) => DeserializeLengthDelimited(stream, new T());

    public static T DeserializeLengthDelimited(Stream stream, T instance) => DeserializeLength(stream, new ProfilerReader(stream).Length(), instance);

    public static T DeserializeLength(Stream stream, int length) => DeserializeLength(stream, length, new T());

    /// <summary>Reads a message of exactly <paramref name="length"/> bytes.</summary>
    public static T DeserializeLength(Stream stream, int length, T instance)
    {
        new ProfilerReader(stream).Fields(instance, length);
        return instance;
    }

    internal abstract void Write(ProfilerWriter writer);

    /// <summary>Reads the value of the field with this key byte. Returns false if the message has no such field.</summary>
    internal abstract bool Read(int key, ProfilerReader reader);

    /// <summary>Called before the message is read. Creates its lists, so that lists without elements are empty instead of null.</summary>
    internal virtual void MakeLists() { }
}
