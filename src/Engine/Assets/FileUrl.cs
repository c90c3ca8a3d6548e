using System;

namespace Zorva.Engine;

/// <summary>
/// URLs of local files. They are parsed by hand, because .NET treats URLs with four slashes, such as "file:////data/files", as network
/// shares.
/// </summary>
public static class FileUrl
{
    private const string Scheme = "file://";

    public static bool IsFile(string url) => url.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase);

    /// <summary>Converts a file URL to a path. Other strings are returned unchanged.</summary>
    public static string ToPath(string url)
    {
        if (!IsFile(url)) return url;
        string path = url[Scheme.Length..];
        string inner = path.TrimStart('/');
        bool hasDrive = inner.Length > 1 && inner[1] == ':' && char.IsAsciiLetter(inner[0]);
        return hasDrive ? inner : path.StartsWith('/') ? "/" + inner : path;
    }
}
