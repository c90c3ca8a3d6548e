using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Binds the functions of the native companion library. If the library or a function is missing, the managed replacement below is used.
/// The replacements return handles of <see cref="Item"/> objects instead of native pointers.
/// </summary>
internal static class CompanionLibrary
{
    private static readonly nint s_library =
        NativeLibrary.TryLoad("qvengine", typeof(CompanionLibrary).Assembly, null, out nint library) ? library : 0;

    private static readonly Queue<QvWarpper.AndroidTouchEvent> s_touches = [];

    // The UTF-8 bytes of strings whose address was returned to a caller. The arrays are pinned, and stay here so that they aren't freed.
    private static readonly Dictionary<string, byte[]> s_texts = [];

    /// <summary>
    /// The managed replacement for one native object: a key, a buffer, a key-value store or an encryption context. An encryption context
    /// stores its default key in Bytes, and the key's initialization vector in Vector.
    /// </summary>
    private sealed class Item
    {
        /// <summary>
        /// The contents of an encryption key or a buffer. Other code gets the array's address, so the array must be pinned, unless it is
        /// empty.
        /// </summary>
        public byte[] Bytes = [];

        /// <summary>The initialization vector for encryption. Must be pinned like <see cref="Bytes"/>.</summary>
        public byte[] Vector = [];
        public readonly Dictionary<string, object> Values = [];
    }

    public static T Entry<T>(string name, T standIn) where T : Delegate =>
        s_library != 0 && NativeLibrary.TryGetExport(s_library, name, out nint address) ? Marshal.GetDelegateForFunctionPointer<T>(address) : standIn;

    public static int Crash()
    {
        Environment.FailFast("A crash was asked for, to test how crashes are reported.");
        return 0;
    }

    // Only used if the native library is missing. Does nothing, because without that library, no file can be open.
    public static int Flush(nint file) => 0;

    public static void LogInfo(string text) => EngineLog.Write(LogKind.Plain, text);
    public static void LogWarning(string text) => EngineLog.Write(LogKind.Warning, text);
    public static void LogError(string text) => EngineLog.Write(LogKind.Error, text);

    public static nint CrashFolder(out int length) => Give(Folders.PersistentData + "/Crash", out length);
    public static nint DataFolder(out int length) => Give(Folders.PersistentData, out length);
    public static nint CacheFolder(out int length) => Give(Folders.TemporaryCache, out length);

    public static nint New() => GCHandle.ToIntPtr(GCHandle.Alloc(new Item()));
    public static void Delete(nint item) => GCHandle.FromIntPtr(item).Free();

    public static void SetDefaultKey(nint key) => Get(key).Bytes = Get(key).Vector = [];
    public static void SetBytes(nint item, byte[] bytes, int length) => Get(item).Bytes = Fixed(bytes.AsSpan(0, length));
    public static void SetVector(nint key, byte[] bytes, int length) => Get(key).Vector = Fixed(bytes.AsSpan(0, length));
    public static nint GetBytes(nint item) => AddressOf(Get(item).Bytes);
    public static nint GetVector(nint key) => AddressOf(Get(key).Vector);
    public static int GetSize(nint item) => Get(item).Bytes.Length;
    public static int GetVectorSize(nint key) => Get(key).Vector.Length;

    public static void Resize(nint buffer, int length)
    {
        byte[] bytes = Get(buffer).Bytes;
        Array.Resize(ref bytes, length);
        Get(buffer).Bytes = Fixed(bytes);
    }

    public static void SetInt(nint holder, string key, int value) => Get(holder).Values[key] = value;
    public static int GetInt(nint holder, string key) => Get(holder).Values.GetValueOrDefault(key) is int value ? value : 0;
    public static void SetNumber(nint holder, string key, double value) => Get(holder).Values[key] = value;
    public static double GetNumber(nint holder, string key) => Get(holder).Values.GetValueOrDefault(key) is double value ? value : 0;
    public static void SetRawData(nint holder, string key, byte[] bytes, int length) => Get(holder).Values[key] = bytes[..length];

    public static int GetRawData(nint holder, string key, nint buffer)
    {
        if (Get(holder).Values.GetValueOrDefault(key) is not byte[] bytes) return 0;
        Get(buffer).Bytes = Fixed(bytes);
        return 1;
    }

    public static nint CreateContext(string bundleName, string password)
    {
        if (string.IsNullOrEmpty(password)) return 0;
        nint context = New();
        Get(context).Bytes = Fixed(Encoding.UTF8.GetBytes(password));
        Get(context).Vector = Fixed(Encoding.UTF8.GetBytes(bundleName));
        return context;
    }

    public static nint GetSelf(nint context) => context;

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

    private static nint Give(string text, out int length)
    {
        lock (s_texts)
        {
            if (!s_texts.TryGetValue(text, out byte[]? bytes)) s_texts.Add(text, bytes = Fixed(Encoding.UTF8.GetBytes(text)));
            length = bytes.Length;
            return AddressOf(bytes);
        }
    }

    private static Item Get(nint item) => (Item)GCHandle.FromIntPtr(item).Target!;

    private static byte[] Fixed(ReadOnlySpan<byte> bytes)
    {
        byte[] copy = GC.AllocateUninitializedArray<byte>(bytes.Length, pinned: true);
        bytes.CopyTo(copy);
        return copy;
    }

    private static nint AddressOf(byte[] pinned) => Marshal.UnsafeAddrOfPinnedArrayElement(pinned, 0);

    private static int Transform(nint key, nint output, Func<Aes, byte[], byte[]> transform)
    {
        if (key == 0 || Get(key).Bytes.Length == 0) return 0;
        using Aes aes = Aes.Create();
        aes.Key = SHA256.HashData(Get(key).Bytes);
        try
        {
            Get(output).Bytes = Fixed(transform(aes, SHA256.HashData(Get(key).Vector)[..16]));
            return 1;
        }
        catch (CryptographicException)
        {
            return 0;
        }
    }
}
