using System;
using System.Security.Cryptography;
using System.Text;

namespace Game;

public static class Md5Util
{
    /// <summary>The digest as pairs of upper-case digits with "-" between them.</summary>
    public static string ComputeMd5(byte[] bytes) => BitConverter.ToString(MD5.HashData(bytes));

    /// <param name="clear">Leaves the "-" out.</param>
    public static string ComputeMd5_UTF8(string str, bool clear)
    {
        string digest = ComputeMd5(Encoding.UTF8.GetBytes(str));
        return clear ? digest.Replace("-", "") : digest;
    }
}
