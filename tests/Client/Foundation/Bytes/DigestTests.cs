/*
 * Checks AES block encryption and MD5 hashing against fixed hex text, so a change of one output
 * bit fails a test.
 */
using System;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Compares encryption and hashes with published test vectors.</summary>
public class DigestTests
{
    [Theory]
    [InlineData(128, "69C4E0D86A7B0430D8CDB78070B4C55A")]
    [InlineData(192, "DDA97CA4864CDFE06EAF70A0EC0D7191")]
    [InlineData(256, "8EA2B7CA516745BFEAFC49904B496089")]
    public void A_block_can_be_encrypted_and_decrypted_in_place(int bits, string expected)
    {
        // The 40 bytes exceed the 32 that the largest key size needs, so one array serves all
        // three sizes if the cipher reads just its first 16, 24 or 32 bytes.
        byte[] key = Enumerable.Range(0, 40).Select(i => (byte)i).ToArray();
        byte[] block = Convert.FromHexString("00112233445566778899AABBCCDDEEFF");
        var cipher = new AESUtil(bits);
        // Source and target are the same array, so the cipher must not reread input that it has
        // overwritten.
        cipher.AES_Enc(block, block, key);
        Assert.Equal(expected, Convert.ToHexString(block));
        cipher.AES_Dec(block, block, key);
        Assert.Equal("00112233445566778899AABBCCDDEEFF", Convert.ToHexString(block));
    }

    [Fact]
    public void Strings_are_hashed_as_UTF_8()
    {
        Assert.Equal("D4-1D-8C-D9-8F-00-B2-04-E9-80-09-98-EC-F8-42-7E", Md5Util.ComputeMd5([]));
        Assert.Equal("D41D8CD98F00B204E9800998ECF8427E", Md5Util.ComputeMd5_UTF8("", true));
        // The character é is the two bytes C3 A9 in UTF-8. Passing false keeps the dashes that
        // ComputeMd5 puts between bytes.
        Assert.Equal(Md5Util.ComputeMd5([0xC3, 0xA9]), Md5Util.ComputeMd5_UTF8("é", false));
    }
}
