using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using QVEngine;
using Zorva.Engine;

namespace Game;

// Saves and loads replay files. A .replay file is a zip archive that contains one text file; see ReplayText for its format.
public sealed partial class ReplayManager
{
    private const long MaxTextSize = 256 << 20;

    /// <summary>Maximum number of replay files to keep. Saving another one deletes the oldest.</summary>
    private const int MaxFiles = 20;

    private static readonly UTF8Encoding s_utf8 = new(false);

    private static string Folder => Folders.PersistentData + "/Replay";

    private static string s_pathReplay = "";

    /// <summary>The path of the most recently saved replay, which may be from an earlier battle.</summary>
    public string pathReplay { get => s_pathReplay; set => s_pathReplay = value; }

    /// <summary>Whether this battle is saved in the file at <see cref="pathReplay"/>.</summary>
    public bool IsSaved { get; private set; }

    public void SaveReplay() => Save("replay", s_strSuffix, path =>
    {
        FileInfo[] saved = [.. Saved()];
        foreach (FileInfo old in saved.Skip(MaxFiles - 1)) old.Delete();
        using (ZipArchive archive = ZipFile.Open(path, ZipArchiveMode.Create))
        {
            string name = "/" + Path.GetFileName(path).Replace(s_strSuffix, ".txt", StringComparison.Ordinal);
            using var text = new StreamWriter(archive.CreateEntry(name).Open(), s_utf8);
            ReplayText.Write(this, text, false);
        }
        // Make this the newest file, even if the system clock was ahead when an earlier one was saved.
        if (saved is [var last, ..] && last.LastWriteTimeUtc >= File.GetLastWriteTimeUtc(path)) File.SetLastWriteTimeUtc(path, last.LastWriteTimeUtc.AddSeconds(1));
        pathReplay = path;
        IsSaved = true;
    });

    /// <summary>Returns all replay files, newest first.</summary>
    private static IEnumerable<FileInfo> Saved() => Directory.CreateDirectory(Folder).GetFiles("*" + s_strSuffix).OrderByDescending(static file => file.LastWriteTimeUtc);

    /// <summary>Saves the replay as plain text that also contains the state after each frame.</summary>
    public void SaveReplay2() => Save("replay2", "_Detail.txt", path =>
    {
        using var text = new StreamWriter(new FileStream(path, FileMode.CreateNew), s_utf8);
        ReplayText.Write(this, text, true);
    });

    private void Save(string kind, string suffix, Action<string> write)
    {
        if (listFrames.Count == 0)
        {
            // An empty file would replace the last real replay as the one that is played by default.
            Error($"Save {kind} failed: nothing is recorded. The recording of a battle is discarded when the battle ends.");
            return;
        }
#pragma warning disable RS0030 // The date is only part of the file's name.
        string name = FileUtil.ToFileName($"replay_game_{info.sceneName}_{info.netType}_{info.serverName}_{TimeUtil.GetDateString()}");
#pragma warning restore RS0030
        try
        {
            FileUtil.CreateDirectory(Folder);
            string path = $"{Folder}/{name}{suffix}";
            for (int number = 2; File.Exists(path); number++) path = $"{Folder}/{name}_{number}{suffix}";
            name = Path.GetFileName(path);
            try
            {
                write(path);
            }
            catch
            {
                // Delete the incomplete file. Otherwise, it would be loaded as the most recent replay.
                File.Delete(path);
                throw;
            }
            Log($"Save {kind} to path: [{name}] success !");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Error($"Save {kind} to path: [{name}] failed, {e.Message.TrimEnd('.')}. Battles can't be recorded until this is fixed.");
        }
    }

    /// <summary>
    /// Loads a replay. Without a path, loads the most recently saved one. If loading fails, logs the error, clears the header and the frames,
    /// and returns false.
    /// </summary>
    public bool LoadReplay(string? path)
    {
        info.Clear();
        listFrames.Clear();
        try
        {
            if (string.IsNullOrEmpty(path)) path = File.Exists(pathReplay) ? pathReplay : Saved().FirstOrDefault()?.FullName;
            if (path == null) throw new FileNotFoundException("no battle has been recorded yet");
            ReplayText.Read(this, new StringReader(ReadText(path)));
            Log($"Load replay from path: [{path}] success !");
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or InvalidDataException or NotSupportedException)
        {
            Log(e is ReplayText.OtherVersion ? e.Message : $"Load replay from path: [{path}] failed, {e.Message}");
            info.Clear();
            listFrames.Clear();
            return false;
        }
    }

    private static string ReadText(string path)
    {
        if (!path.Contains(s_strSuffix, StringComparison.Ordinal))
        {
            if (new FileInfo(path).Length > MaxTextSize) throw new FormatException("the file is too large");
            return File.ReadAllText(path, s_utf8);
        }
        using ZipArchive archive = ZipFile.OpenRead(path);
        ZipArchiveEntry text = archive.Entries.FirstOrDefault(static entry => entry.Name != "") ?? throw new FormatException("the archive is empty");
        return text.Length > MaxTextSize ? throw new FormatException("the replay is too large") : s_utf8.GetString(text.ReadAll());
    }

    /// <summary>Returns the contents of the most recently saved replay file, or null if it can't be read.</summary>
    public byte[]? LoadReplayData()
    {
        try
        {
            return File.ReadAllBytes(pathReplay);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Error($"ReplayManager.LoadReplayData: Load replay data failed, error: {e.Message}");
            return null;
        }
    }
}
