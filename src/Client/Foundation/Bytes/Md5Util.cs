using System;
using System.Security.Cryptography;
using System.Text;

namespace Game;

public static class Md5Util
{
    /// <summary>Returns the MD5 in upper-case hexadecimal, with "-" between the bytes.</summary>
    public static string ComputeMd5(byte[] bytes) => BitConverter.ToString(MD5.HashData(bytes));

    /// <param name="clear">Whether to remove the "-" between the bytes.</param>
    public static string ComputeMd5_UTF8(string str, bool clear)
    {
        string digest = ComputeMd5(Encoding.UTF8.GetBytes(str));
        return clear ? digest.Replace("-", "") : digest;
    }
}
