using System;
using System.IO;
using System.IO.Compression;
using System.Text;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Runs the framework without a window, with its own content folders.</summary>
internal sealed class FrameworkRun : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("zorva-run-").FullName;
    private readonly string _streamingAssets = Folders.StreamingAssets;
    private readonly string _persistentData = Folders.PersistentData;

    public FrameworkRun(bool develops = false)
    {
        Folders.StreamingAssets = _root + "/app";
        Folders.PersistentData = _root + "/data";
        EngineSystem.s_ins = null;
        EngineConfig.AssetBundlesNameWithGUID = new(false);
        Loop = new EngineLoop(new NullBackend(), new EngineOptions());
        Engine = new EngineSystem { RelativePath = develops ? "Zorva" : "Android", RelativeAssetPath = "Assets/Zorva" };
        Engine.Init(new SceneObject("boot").Add<Host>(), develops, null, null, null);
    }

    public EngineLoop Loop { get; }

    public EngineSystem Engine { get; }

    /// <summary>The index of the files that are shipped with the app.</summary>
    public AssetFileIndices Index { get; } = new();

    public string AppFolder => Folders.StreamingAssets + "/Android";

    public string DataFolder => Engine.PersisDataPath;

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++) Loop.Step(1 / 30f);
    }

    /// <summary>Starts a task and runs frames until the task calls its finish callback. Returns the task.</summary>
    public T Finish<T>(Action<EngineEventHandler> start)
    {
        object? task = null;
        start(sender => task = sender);
        Loop.StepUntil(() => task != null);
        return (T)task!;
    }

    /// <summary>Creates a bundle of text files and returns its entry for the file index.</summary>
    public AssetFileInfo AddBundle(string folder, string name, string[] dependencies, params (string Name, string Text)[] files)
    {
        Directory.CreateDirectory(folder);
        using (ZipArchive zip = ZipFile.Open($"{folder}/{name}", ZipArchiveMode.Create))
        {
            foreach ((string file, string text) in files)
            {
                byte[] bytes = Encoding.UTF8.GetBytes(text);
                if (file.EndsWith(".lua.bytes")) LuaFileCache.encryptLua(bytes);
                using Stream entryStream = zip.CreateEntry("Assets/Zorva/" + file).Open();
                entryStream.Write(bytes);
            }
        }
        AssetFileInfo entry = new(name) { Dependences = [.. dependencies] };
        foreach ((string file, _) in files) entry.AssetNames.Add(file);
        return entry;
    }

    /// <summary>Ships a bundle with the app.</summary>
    public void Ship(string name, string[] dependencies, params (string Name, string Text)[] files) =>
        Index.AssetList.Add(AddBundle(AppFolder, name, dependencies, files));

    /// <summary>Saves the app's index, and loads all indices as the game does when it starts.</summary>
    public LoadFileIndicesTask LoadIndices()
    {
        Index.Save(AppFolder + "/Version/FileIndex.bytes");
        return Finish<LoadFileIndicesTask>(Engine.FileManager.LoadFileIndices);
    }

    public void Dispose()
    {
        Loop.Dispose();
        Engine.LuaScriptManager.MainLuaState.Dispose();
        EngineSystem.s_ins = null;
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        Folders.StreamingAssets = _streamingAssets;
        Folders.PersistentData = _persistentData;
        Directory.Delete(_root, recursive: true);
    }

    private sealed class Host : Behaviour;
}
