using System;
using System.IO;
using com.quorvanel.zorva.protocol.game;

namespace QVEngine.LuaProfiler;

/// <summary>Bytes that are no message.</summary>
public sealed class ProtocolBufferException(string message) : Exception(message);

/// <summary>What every message of the profiler link can do. Unlike those of the fight server they write all numbers, and forget fields that they don't know.</summary>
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

    /// <summary>Reads until the stream ends.</summary>
    public static T Deserialize(Stream stream, T instance)
    {
        using MemoryStream bytes = new();
        stream.CopyTo(bytes);
        return Deserialize(bytes.ToArray(), instance);
    }

    public static T Deserialize(byte[] buffer) => Deserialize(buffer, new T());

    public static T Deserialize(byte[] buffer, T instance)
    {
        new ProfilerReader(buffer).Fields(instance, buffer.Length);
        return instance;
    }

    public static T DeserializeLengthDelimited(Stream stream) => DeserializeLengthDelimited(stream, new T());

    public static T DeserializeLengthDelimited(Stream stream, T instance) => DeserializeLength(stream, ProfilerReader.ReadLength(stream), instance);

    public static T DeserializeLength(Stream stream, int length) => DeserializeLength(stream, length, new T());

    /// <summary>Reads exactly so many bytes.</summary>
    public static T DeserializeLength(Stream stream, int length, T instance)
    {
        using MemoryStream bytes = new();
        byte[] part = new byte[Math.Clamp(length, 1, 64 * 1024)];
        // What was announced may never come, so there is only room for what did.
        for (int count; bytes.Length < length && (count = stream.Read(part, 0, (int)Math.Min(part.Length, length - bytes.Length))) > 0;) bytes.Write(part, 0, count);
        new ProfilerReader(bytes.ToArray()).Fields(instance, length);
        return instance;
    }

    internal abstract void Write(ProfilerWriter writer);

    /// <summary>Reads the field that begins with this byte; false when it has none.</summary>
    internal abstract bool Read(int key, ProfilerReader reader);

    /// <summary>A message that was read has all its lists.</summary>
    internal virtual void MakeLists() { }
}
