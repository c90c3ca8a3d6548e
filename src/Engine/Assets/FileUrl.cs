using System;

namespace Zorva.Engine;

/// <summary>
/// Addresses of local files. They are taken apart by hand: the base library reads the four slashes of
/// "file:////data/files" as a network share.
/// </summary>
public static class FileUrl
{
    private const string Scheme = "file://";

    public static bool IsFile(string url) => url.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase);

    /// <summary>The path that the file system opens; a text that is no file address is a path already.</summary>
    public static string ToPath(string url)
    {
        if (!IsFile(url)) return url;
        string path = url[Scheme.Length..];
        string inner = path.TrimStart('/');
        bool hasDrive = inner.Length > 1 && inner[1] == ':' && char.IsAsciiLetter(inner[0]);
        return hasDrive ? inner : path.StartsWith('/') ? "/" + inner : path;
    }
}
