using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Zorva.Engine;

public enum Platform { Other, MacEditor, WindowsEditor, Android, IPhone, WindowsPlayer }

/// <summary>Information about the system. All properties also work without a window.</summary>
public static class Device
{
    private static readonly GraphicsInfo s_noGraphics = new();
    private static string? s_uniqueId;

    public static Platform Platform => EngineLoop.Current?.Options.Platform ?? EngineOptions.DefaultPlatform;

    /// <summary>Whether the game runs in development mode, where content is loaded from source files.</summary>
    public static bool IsEditor => Platform is Platform.MacEditor or Platform.WindowsEditor;

    public static string Model => $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";

    public static string Name => Environment.MachineName;

    /// <summary>A random id, created at the first start and stored with the game's data.</summary>
    public static string UniqueId => s_uniqueId ??= ReadUniqueId();

    /// <summary>The English name of the system's language, without the region.</summary>
    public static string Language
    {
        get
        {
            CultureInfo culture = CultureInfo.InstalledUICulture;
            while (culture.Parent.Name.Length > 0) culture = culture.Parent;
            return culture.Name.Length > 0 ? culture.EnglishName : "English";
        }
    }

    public static string OperatingSystem => RuntimeInformation.OSDescription;

    public static int ProcessorCount => Environment.ProcessorCount;

    public static string ProcessorType => RuntimeInformation.ProcessArchitecture.ToString();

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    /// <summary>The managed memory in use, including objects that haven't been garbage collected yet.</summary>
    public static double ManagedMegabytes => GC.GetTotalMemory(false) / 1048576.0;

    public static GraphicsInfo Graphics => EngineLoop.Current?.Backend.Graphics ?? s_noGraphics;

    /// <summary>The window's size in pixels.</summary>
    public static Vector2 ScreenSize => EngineLoop.Current?.Backend.ScreenSize ?? EngineOptions.DesignSize;

    public static bool HasAccelerometer => false;

    public static bool HasGyroscope => false;

    public static bool HasLocationService => false;

    public static bool HasVibration => false;

    public static bool IsOnline => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>The machine's IPv4 address, or the loopback address if there is no network. Can be overridden.</summary>
    [AllowNull]
    public static string Address { get => field ?? FindAddress(); set; }

    private static string FindAddress()
    {
        foreach (NetworkInterface card in NetworkInterface.GetAllNetworkInterfaces())
        {
            if (card.OperationalStatus != OperationalStatus.Up || card.NetworkInterfaceType == NetworkInterfaceType.Loopback) continue;
            foreach (UnicastIPAddressInformation address in card.GetIPProperties().UnicastAddresses)
            {
                if (address.Address.AddressFamily == AddressFamily.InterNetwork) return address.Address.ToString();
            }
        }
        return "127.0.0.1";
    }

    private static string ReadUniqueId()
    {
        string path = Folders.PersistentData + "/device-id";
        try
        {
            if (File.Exists(path) && Guid.TryParse(File.ReadAllText(path), out Guid known)) return known.ToString("N");
            string made = Guid.NewGuid().ToString("N");
            Directory.CreateDirectory(Folders.PersistentData);
            File.WriteAllText(path, made);
            return made;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Warning, $"The device's id can't be kept in {path}, so the next start makes another: {e.Message}");
            return Guid.NewGuid().ToString("N");
        }
    }
}
