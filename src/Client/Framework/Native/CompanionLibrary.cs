using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// The native companion library. Where the library or one of its entries is missing, a managed function of the same
/// signature answers: native objects are then numbers behind which the objects of this class lie.
/// </summary>
internal static class CompanionLibrary
{
    private static readonly nint s_library =
        NativeLibrary.TryLoad("qvengine", typeof(CompanionLibrary).Assembly, null, out nint library) ? library : 0;

    private static readonly Dictionary<nint, object> s_objects = [];
    private static readonly Queue<QvWarpper.AndroidTouchEvent> s_touches = [];
    private static nint s_lastObject;

    // Texts that were given out stay where they are.
    private static readonly Dictionary<string, Block> s_texts = [];

    public static T Entry<T>(string name, T standIn) where T : Delegate =>
        s_library != 0 && NativeLibrary.TryGetExport(s_library, name, out nint address) ? Marshal.GetDelegateForFunctionPointer<T>(address) : standIn;

    public static int Crash()
    {
        Environment.FailFast("A crash was asked for, to test how crashes are reported.");
        return 0;
    }

    // The files that the library would flush are its own.
    public static int Flush(nint file) => 0;

    public static void LogInfo(string text) => EngineLog.Write(LogKind.Plain, text);
    public static void LogWarning(string text) => EngineLog.Write(LogKind.Warning, text);
    public static void LogError(string text) => EngineLog.Write(LogKind.Error, text);

    public static nint CrashFolder(out int length) => Give(Folders.PersistentData + "/Crash", out length);
    public static nint DataFolder(out int length) => Give(Folders.PersistentData, out length);
    public static nint CacheFolder(out int length) => Give(Folders.TemporaryCache, out length);

    public static nint NewKey() => Add(new Key());
    public static void SetDefaultKey(nint key) => (Get<Key>(key).Bytes, Get<Key>(key).Vector) = (new(), new());
    public static void SetKey(nint key, byte[] bytes, int length) => Get<Key>(key).Bytes = new(bytes.AsSpan(0, length));
    public static void SetVector(nint key, byte[] bytes, int length) => Get<Key>(key).Vector = new(bytes.AsSpan(0, length));
    public static nint GetKey(nint key) => Get<Key>(key).Bytes.Address;
    public static nint GetVector(nint key) => Get<Key>(key).Vector.Address;
    public static int GetKeySize(nint key) => Get<Key>(key).Bytes.Length;
    public static int GetVectorSize(nint key) => Get<Key>(key).Vector.Length;

    public static nint NewBuffer() => Add(new Buffer());
    public static nint GetData(nint buffer) => Get<Buffer>(buffer).Bytes.Address;
    public static int GetSize(nint buffer) => Get<Buffer>(buffer).Bytes.Length;
    public static void Resize(nint buffer, int length) => Get<Buffer>(buffer).Bytes = Get<Buffer>(buffer).Bytes.Resized(length);

    public static void SetInt(nint holder, string key, int value) => Get<Holder>(holder)[key] = value;
    public static int GetInt(nint holder, string key) => Get<Holder>(holder).GetValueOrDefault(key) is int value ? value : 0;
    public static void SetNumber(nint holder, string key, double value) => Get<Holder>(holder)[key] = value;
    public static double GetNumber(nint holder, string key) => Get<Holder>(holder).GetValueOrDefault(key) is double value ? value : 0;
    public static void SetRawData(nint holder, string key, byte[] bytes, int length) => Get<Holder>(holder)[key] = new Block(bytes.AsSpan(0, length));

    public static int GetRawData(nint holder, string key, nint buffer)
    {
        if (Get<Holder>(holder).GetValueOrDefault(key) is not Block block) return 0;
        Get<Buffer>(buffer).Bytes = new(block.Bytes);
        return 1;
    }

    public static nint CreateContext(string bundleName, string password)
    {
        if (string.IsNullOrEmpty(password)) return 0;
        Key key = new() { Bytes = new(password), Vector = new(bundleName) };
        return Add(new Context(Add(key), Add(new Holder())));
    }

    public static void DeleteContext(nint context)
    {
        Delete(Get<Context>(context).Key);
        Delete(Get<Context>(context).Holder);
        Delete(context);
    }

    public static nint GetDefaultKey(nint context) => Get<Context>(context).Key;
    public static nint GetHolder(nint context) => Get<Context>(context).Holder;

    public static int Encode(nint context, int type, nint key, byte[] bytes, int length, nint output) =>
        Transform(key, output, (aes, vector) => aes.EncryptCbc(bytes.AsSpan(0, length), vector));

    public static int Decode(nint context, int type, nint key, byte[] bytes, int length, nint output) =>
        Transform(key, output, (aes, vector) => aes.DecryptCbc(bytes.AsSpan(0, length), vector));

    public static uint PushTouch(int fingerId, int actionType, int x, int y, long eventTime, float pressure)
    {
        lock (s_touches)
        {
            s_touches.Enqueue(new() { FingerId = fingerId, ActionType = actionType, X = x, Y = y, EventTime = eventTime, Pressure = pressure });
        }
        return 1;
    }

    public static uint PopTouch(out QvWarpper.AndroidTouchEvent touch)
    {
        lock (s_touches) return s_touches.TryDequeue(out touch) ? 1u : 0;
    }

    public static void Delete(nint address)
    {
        lock (s_objects) s_objects.Remove(address);
    }

    private static nint Give(string text, out int length)
    {
        lock (s_texts)
        {
            if (!s_texts.TryGetValue(text, out Block? block)) s_texts.Add(text, block = new(text));
            length = block.Length;
            return block.Address;
        }
    }

    private static nint Add(object value)
    {
        lock (s_objects)
        {
            s_objects.Add(++s_lastObject, value);
            return s_lastObject;
        }
    }

    private static T Get<T>(nint address)
    {
        lock (s_objects) return (T)s_objects[address];
    }

    private static int Transform(nint key, nint output, Func<Aes, byte[], byte[]> transform)
    {
        if (key == 0 || Get<Key>(key) is not { Bytes.Length: > 0 } secret) return 0;
        using Aes aes = Aes.Create();
        aes.Key = SHA256.HashData(secret.Bytes.Bytes);
        try
        {
            Get<Buffer>(output).Bytes = new(transform(aes, SHA256.HashData(secret.Vector.Bytes)[..16]));
            return 1;
        }
        catch (CryptographicException)
        {
            return 0;
        }
    }

    /// <summary>Bytes that keep their address.</summary>
    private sealed class Block
    {
        private readonly byte[] _bytes;

        public Block(ReadOnlySpan<byte> bytes = default)
        {
            _bytes = GC.AllocateUninitializedArray<byte>(bytes.Length, pinned: true);
            bytes.CopyTo(_bytes);
        }

        public Block(string text) : this(Encoding.UTF8.GetBytes(text)) { }

        public byte[] Bytes => _bytes;
        public int Length => _bytes.Length;
        public nint Address => Marshal.UnsafeAddrOfPinnedArrayElement(_bytes, 0);

        public Block Resized(int length)
        {
            byte[] bytes = new byte[length];
            _bytes.AsSpan(0, Math.Min(length, Length)).CopyTo(bytes);
            return new(bytes);
        }
    }

    private sealed class Key
    {
        public Block Bytes = new();
        public Block Vector = new();
    }

    private sealed class Buffer
    {
        public Block Bytes = new();
    }

    private sealed class Holder : Dictionary<string, object>;

    private sealed record Context(nint Key, nint Holder);
}
