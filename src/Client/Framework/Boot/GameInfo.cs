/*
 * Answers questions about the client by forwarding to the engine's Device and to GameConst, and
 * writes a hardware report to the log. Nothing is cached here, so a changed GameConst value shows
 * at the next call. The report's lines go through one private helper, which gives them a common
 * channel.
 */
using System;
using Zorva.Engine;

namespace Game;

/// <summary>Information about this client: device, user, distribution channel and version.</summary>
public static class GameInfo
{
    public static string GetCpuType() => GameConst.cpuType;
    public static string GetIP() => "127.0.0.1";
    public static string GetLanguageType() => Device.Language;
    /// <summary>
    /// Identifies the device, while GetUid takes the user's id from GameConst. LogSystemInfo writes
    /// this same device id to the log.
    /// </summary>
    public static string GetUdid() => Device.UniqueId;
    public static string GetUid() => GameConst.userId;
    public static string? GetUName() => GameConst.userName;
    public static string GetChannelPlatform() => GameConst.channelPlatform;
    /// <summary>
    /// Can be null, like GetUName, so callers must handle a missing value.
    /// </summary>
    public static string? GetVersionApp() => GameConst.s_versionApp;
    public static string GetErrorCatcher_Url() => GameConst.errorCatcher_Url;

    /// <summary>
    /// Matches the channel name exactly, including case: "taptap" gives 1, but "TapTap" falls
    /// through to 0, as does every unlisted name. A new channel needs its own case here to be told
    /// apart from unknown ones.
    /// </summary>
    public static int GetChannelPlatformType() => GameConst.channelPlatform switch
    {
        "taptap" => 1,
        "4399" => 2,
        "xiaomi" => 3,
        _ => 0,
    };

    /// <summary>Logs the hardware and operating system. Called at start-up, so that every log file contains this information.</summary>
    public static void LogSystemInfo()
    {
        // Fetched once, so the graphics lines below describe the same object.
        GraphicsInfo graphics = Device.Graphics;
        Info("//////////////////////system info//////////////////////");
        // Joining text with + turns null into empty text, so a missing value leaves just its
        // label.
        Info("Device Model: " + Device.Model);
        Info("Device Name: " + Device.Name);
        Info("Device Unique Identifier: " + Device.UniqueId);
        Info("Graphics Device ID: " + graphics.Id);
        Info("Graphics Device Name: " + graphics.Name);
        Info("Graphics Device Vendor: " + graphics.Vendor);
        Info("Graphics Device Vendor ID: " + graphics.VendorId);
        Info("Graphics Device Version: " + graphics.Version);
        Info("Graphics Memory Size: " + graphics.MemoryMegabytes);
        Info("Graphics Shader Level: " + graphics.ShaderLevel);
        Info("Graphics Max Texture Size: " + graphics.MaxTextureSize);
        Info($"Graphics npotSupport = '{graphics.Npot}' ");
        Info("Operating System: " + Device.OperatingSystem);
        Info("Processor Count: " + Device.ProcessorCount);
        Info("Processor Type: " + Device.ProcessorType);
        Info("Supported Render Target Count: " + graphics.RenderTargets);
        Info("Supports 3DTextures: " + graphics.Textures3D);
        Info("Supports Accelerometer: " + Device.HasAccelerometer);
        Info("Supports ComputeShaders: " + graphics.ComputeShaders);
        Info("Supports Gyroscope: " + Device.HasGyroscope);
        Info("Supports ImageEffects: " + graphics.ImageEffects);
        Info("Supports Instancing: " + graphics.Instancing);
        Info("Supports LocationService: " + Device.HasLocationService);
        Info("Supports RenderToCubemap: " + graphics.RenderToCubemap);
        Info("Supports Shadows: " + graphics.Shadows);
        Info("Supports Sparse Textures: " + graphics.SparseTextures);
        Info("Supports Vibration: " + Device.HasVibration);
        Info("System Memory Size: " + Device.MemoryMegabytes);
        Info("System cpu bit Size: " + IntPtr.Size);
        // Writes two sizes, the display's and the screen's. The casts cut off fractions of the
        // screen size: 1079.6 becomes 1079.
        Info($"Current Screen Resolution: Width: {graphics.Display.Width}, Height: {graphics.Display.Height}" +
            $", Screen: Width: {(int)Device.ScreenSize.X}, Height: {(int)Device.ScreenSize.Y}");
    }

    /// <summary>
    /// A change to the channel or the last argument here affects the whole report.
    /// </summary>
    private static void Info(string line) => GameUtil.LogInfo(line, GameUtil.CHANNEL_MAIN, true);
}
