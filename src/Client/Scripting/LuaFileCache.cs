using System;
using System.Linq;
using System.Reflection;
using System.Text;
using Game;

namespace QVEngine;

/// <summary>Loads scripts from the script bundle, in which the first and last block of each script are encrypted.</summary>
public sealed class LuaFileCache : TextFileCache
{
    private const int BlockSize = 16;

    private static readonly byte[] s_strAesKey = Encoding.ASCII.GetBytes(
        typeof(LuaFileCache).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == "ScriptKey").Value!);

    public LuaFileCache(BundleCache bundleCache, string bundlePath, ResBundleIndices indices, string relativeAssetPath)
        : base(bundleCache, bundlePath, indices, relativeAssetPath) =>
        EngineSystem.Instance!.LuaScriptManager.Loader = LoadFileDefault;

    /// <summary>
    /// Decrypts a script in place. Only the first and the last 16 bytes are encrypted. Scripts of 17 to 32 bytes have only their first 16
    /// bytes encrypted, and shorter scripts aren't encrypted at all.
    /// </summary>
    public static void decryptLua(byte[]? buffer) => TransformEnds(buffer, new AESUtil(128).AES_Dec);

    /// <summary>The reverse of <see cref="decryptLua"/>, for the tool that builds the script bundle.</summary>
    public static void encryptLua(byte[]? buffer) => TransformEnds(buffer, new AESUtil(128).AES_Enc);

    public override void Close()
    {
        base.Close();
        EngineSystem.Instance!.LuaScriptManager.Loader = null;
    }

    protected override void ErrorLog(string text) => Log.LogError("Load Lua File Failed: " + text);

    protected override byte[]? LoadFileFromBundle(string name, BundleProxy? proxy)
    {
        byte[]? script = base.LoadFileFromBundle(name, proxy);
        if (EngineSystem.Instance!.DecryptLuaBytecodeEnabled) decryptLua(script);
        return script;
    }

    private static void TransformEnds(byte[]? buffer, Action<byte[], byte[], byte[]> transform)
    {
        if (buffer == null) return;
        if (buffer.Length > BlockSize) TransformBlock(0);
        if (buffer.Length > 2 * BlockSize) TransformBlock(buffer.Length - BlockSize);

        void TransformBlock(int start)
        {
            byte[] block = buffer[start..(start + BlockSize)];
            transform(block, block, s_strAesKey);
            block.CopyTo(buffer, start);
        }
    }
}
