using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads the versions of the shipped content and of the downloaded patches.</summary>
public class LoadVersionTask(string appVersionPath, string dynamicVersionPath) : CoroutineTask
{
    public event EngineEventHandler? FinishedEvent;

    public Version AppBundleVersion { get; private set; } = Version.Empty;
    public Version DynamicUpdateVersion { get; private set; } = Version.Empty;
    public bool Success { get; set; }
    public string? Error { get; private set; }

    /// <summary>
    /// Parses the version file of the content that was installed with the game. Returns null if the request failed or the file is
    /// malformed.
    /// </summary>
    public Version? LoadAppBundleVersion(UrlRequest? loader)
    {
        if (loader == null) Log.LogError(Error = "Load App Bundle Version. The Loader is Null");
        else if (loader.Error.Length > 0) Log.LogError(Error = "AppBundle Version File Loading has Error: " + loader.Error);
        return loader?.Bytes is { } bytes ? Version.FromString(new StreamReader(new MemoryStream(bytes)).ReadLine()) : null;
    }

    /// <summary>
    /// Reads the version of the downloaded patches from its file, or from the backup if the file is missing. Returns
    /// <see cref="Version.Empty"/> if both are missing or the content is malformed.
    /// </summary>
    public static Version ReadDynamicVersionFile(string filePath)
    {
        try
        {
            string path = File.Exists(filePath) ? filePath : filePath + EngineConfig.Back_File_Suffix;
            if (File.Exists(path)) return Version.FromString(File.ReadLines(path).FirstOrDefault()) ?? Version.Empty;
        }
        catch (Exception e)
        {
            Log.LogException(e);
        }
        return Version.Empty;
    }

    public static bool WriteDynamicVersionFile(Version? ver, string filePath)
    {
        if (ver == null)
        {
            Log.LogError("Null Dynamic Version");
            return false;
        }
        if (!FileUtil.CreateDirectory(filePath))
        {
            Log.LogError("Can't Create Folder For " + filePath);
            return false;
        }

        try
        {
            using (FileStream file = new(filePath + EngineConfig.Tmp_File_Suffix, FileMode.Create, FileAccess.ReadWrite, FileShare.None))
            {
                using (StreamWriter writer = new(file, Encoding.UTF8, leaveOpen: true)) writer.Write(ver + "\n");
                file.Flush(flushToDisk: true);
            }
            FileUtil.TakePlace(filePath);
            return true;
        }
        catch (Exception e)
        {
            Log.LogError("Write DynamicVersionFile Failed " + filePath);
            Log.LogException(e);
            return false;
        }
    }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        using (UrlRequest request = UrlRequest.Get(appVersionPath))
        {
            yield return request;
            AppBundleVersion = LoadAppBundleVersion(request) ?? Version.Empty;
            Log.LogInfo("AppBundle Version is " + AppBundleVersion);
        }

        if (File.Exists(dynamicVersionPath)) DynamicUpdateVersion = ReadDynamicVersionFile(dynamicVersionPath);
        else Log.LogInfo("No Dynamic Version File");
        Log.LogInfo("DynamicUpdate Version is " + DynamicUpdateVersion);
        Success = true;
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);
}
