using System;
using System.Security.Cryptography;

namespace Game;

/// <summary>
/// Encrypts and decrypts password-protected zip entries. They contain a salt (16 bytes), an authentication tag (16 bytes) and the
/// encrypted data. This isn't a standard format: other zip programs can't decrypt such entries.
/// </summary>
internal static class ZipPassword
{
    private const int SaltSize = 16;
    private const int TagSize = 16;
    private const int Iterations = 200_000;

    // A constant nonce is safe here: each entry has its own random salt, and therefore its own key.
    private static readonly byte[] s_nonce = new byte[12];

    public static byte[] Seal(byte[] data, string password)
    {
        var box = new byte[SaltSize + TagSize + data.Length];
        Span<byte> salt = box.AsSpan(0, SaltSize);
        RandomNumberGenerator.Fill(salt);
        using AesGcm cipher = Cipher(password, salt);
        cipher.Encrypt(s_nonce, data, box.AsSpan(SaltSize + TagSize), box.AsSpan(SaltSize, TagSize));
        return box;
    }

    /// <exception cref="CryptographicException">The password is wrong, or the data was modified or isn't encrypted.</exception>
    public static byte[] Open(ReadOnlySpan<byte> box, string password)
    {
        if (box.Length < SaltSize + TagSize) throw new CryptographicException("The entry has no password.");
        var data = new byte[box.Length - SaltSize - TagSize];
        using AesGcm cipher = Cipher(password, box[..SaltSize]);
        cipher.Decrypt(s_nonce, box[(SaltSize + TagSize)..], box.Slice(SaltSize, TagSize), data);
        return data;
    }

    private static AesGcm Cipher(string password, ReadOnlySpan<byte> salt) =>
        new(Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA256, 32), TagSize);
}
