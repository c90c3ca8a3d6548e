namespace QVEngine;

/// <summary>Hands out the bytes of small text files by name: scripts and configuration tables.</summary>
public interface ITextFileCache
{
    byte[]? LoadFileDefault(string name);

    void Close();
}
