using System;
using System.Security.Cryptography;

namespace Game;

/// <summary>Encrypts and decrypts single 16-byte blocks with AES, without padding or chaining.</summary>
public sealed class AESUtil
{
    private const int BlockSize = 16;

    private readonly int _keySize;

    /// <param name="keyLen">The key's size in bits: 128, 192 or 256.</param>
    public AESUtil(int keyLen)
    {
        if (keyLen is not (128 or 192 or 256)) throw new ArgumentOutOfRangeException(nameof(keyLen), keyLen, "An AES key has 128, 192 or 256 bits.");
        _keySize = keyLen / 8;
    }

    /// <summary>Encrypts the first 16 bytes of one array and writes the result to another. Both can be the same array.</summary>
    public void AES_Enc(byte[] bufIn, byte[] bufOut, byte[] key)
    {
        using Aes aes = Cipher(key);
        aes.EncryptEcb(bufIn.AsSpan(0, BlockSize), bufOut.AsSpan(0, BlockSize), PaddingMode.None);
    }

    public void AES_Dec(byte[] bufIn, byte[] bufOut, byte[] key)
    {
        using Aes aes = Cipher(key);
        aes.DecryptEcb(bufIn.AsSpan(0, BlockSize), bufOut.AsSpan(0, BlockSize), PaddingMode.None);
    }

    private Aes Cipher(byte[] key)
    {
        var aes = Aes.Create();
        aes.Key = key[.._keySize];
        return aes;
    }
}
