using System;
using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

/// <summary>
/// Bindings to the native companion library. The fields have the same names as the native functions. Status codes above 0 mean success.
/// </summary>
public static class QvWarpper
{
    private const UnmanagedType Text = UnmanagedType.LPUTF8Str;

    public delegate void LogDelegate(string text);

    public delegate float TestEntry(float i, float j);
    public delegate int CommandEntry();
    public delegate int FileEntry(nint file);
    public delegate void TextEntry([MarshalAs(Text)] string text);
    public delegate nint FolderEntry(out int length);
    public delegate nint NewEntry();
    public delegate void ObjectEntry(nint self);
    public delegate nint AddressEntry(nint self);
    public delegate int CountEntry(nint self);
    public delegate void ResizeEntry(nint self, int length);
    public delegate void SetBytesEntry(nint self, byte[] bytes, int length);
    public delegate void SetIntEntry(nint holder, [MarshalAs(Text)] string key, int value);
    public delegate int GetIntEntry(nint holder, [MarshalAs(Text)] string key);
    public delegate void SetNumberEntry(nint holder, [MarshalAs(Text)] string key, double value);
    public delegate double GetNumberEntry(nint holder, [MarshalAs(Text)] string key);
    public delegate void SetDataEntry(nint holder, [MarshalAs(Text)] string key, byte[] bytes, int length);
    public delegate int GetDataEntry(nint holder, [MarshalAs(Text)] string key, nint buffer);
    public delegate nint ContextEntry([MarshalAs(Text)] string bundleName, [MarshalAs(Text)] string password);
    public delegate int CodeEntry(nint context, int type, nint key, byte[] bytes, int length, nint output);
    public delegate uint PushTouchEntry(int fingerId, int actionType, int x, int y, long eventTime, float pressure);
    public delegate uint PopTouchEntry(out AndroidTouchEvent touch);
    public delegate uint SizeEntry();

    /// <summary>A touch event from the library's queue. The layout must match the native struct.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct AndroidTouchEvent
    {
        public int FingerId;
        /// <summary>The type of the touch event: 1 = down, 2 = move, 3 = up, 4 = cancel.</summary>
        public int ActionType;
        public int X;
        public int Y;
        public float Pressure;
        /// <summary>The time of the event, given as the device's uptime in milliseconds.</summary>
        public long EventTime;
    }

    public static readonly TestEntry QvTestFunc = Entry<TestEntry>(nameof(QvTestFunc), static (i, j) => i + j);
    public static readonly CommandEntry QvTestCrash = Entry<CommandEntry>(nameof(QvTestCrash), CompanionLibrary.Crash);
    public static readonly FileEntry QvForceFlush = Entry<FileEntry>(nameof(QvForceFlush), CompanionLibrary.Flush);

    public static readonly TextEntry QvLogInfo = Entry<TextEntry>(nameof(QvLogInfo), CompanionLibrary.LogInfo);
    public static readonly TextEntry QvLogWarning = Entry<TextEntry>(nameof(QvLogWarning), CompanionLibrary.LogWarning);
    public static readonly TextEntry QvLogError = Entry<TextEntry>(nameof(QvLogError), CompanionLibrary.LogError);

    public static readonly FolderEntry QvCrashDir = Entry<FolderEntry>(nameof(QvCrashDir), CompanionLibrary.CrashFolder);
    public static readonly FolderEntry QvDataDir = Entry<FolderEntry>(nameof(QvDataDir), CompanionLibrary.DataFolder);
    public static readonly FolderEntry QvCacheDir = Entry<FolderEntry>(nameof(QvCacheDir), CompanionLibrary.CacheFolder);

    public static readonly NewEntry New_QvKey = Entry<NewEntry>(nameof(New_QvKey), CompanionLibrary.New);
    public static readonly ObjectEntry Delete_QvKey = Entry<ObjectEntry>(nameof(Delete_QvKey), CompanionLibrary.Delete);
    public static readonly ObjectEntry QvKey_SetDefault = Entry<ObjectEntry>(nameof(QvKey_SetDefault), CompanionLibrary.SetDefaultKey);
    public static readonly SetBytesEntry QvKey_SetKey = Entry<SetBytesEntry>(nameof(QvKey_SetKey), CompanionLibrary.SetBytes);
    public static readonly SetBytesEntry QvKey_SetIV = Entry<SetBytesEntry>(nameof(QvKey_SetIV), CompanionLibrary.SetVector);
    public static readonly AddressEntry QvKey_GetKey = Entry<AddressEntry>(nameof(QvKey_GetKey), CompanionLibrary.GetBytes);
    public static readonly AddressEntry QvKey_GetIV = Entry<AddressEntry>(nameof(QvKey_GetIV), CompanionLibrary.GetVector);
    public static readonly CountEntry QvKey_GetKeySize = Entry<CountEntry>(nameof(QvKey_GetKeySize), CompanionLibrary.GetSize);
    public static readonly CountEntry QvKey_GetIVSize = Entry<CountEntry>(nameof(QvKey_GetIVSize), CompanionLibrary.GetVectorSize);

    public static readonly NewEntry New_QvMsgData = Entry<NewEntry>(nameof(New_QvMsgData), CompanionLibrary.New);
    public static readonly ObjectEntry Delete_QvMsgData = Entry<ObjectEntry>(nameof(Delete_QvMsgData), CompanionLibrary.Delete);
    public static readonly AddressEntry QvMsgData_Data = Entry<AddressEntry>(nameof(QvMsgData_Data), CompanionLibrary.GetBytes);
    public static readonly CountEntry QvMsgData_Size = Entry<CountEntry>(nameof(QvMsgData_Size), CompanionLibrary.GetSize);
    public static readonly ResizeEntry QvMsgData_ReSize = Entry<ResizeEntry>(nameof(QvMsgData_ReSize), CompanionLibrary.Resize);

    public static readonly SetIntEntry QvMemDataHolder_SetInt = Entry<SetIntEntry>(nameof(QvMemDataHolder_SetInt), CompanionLibrary.SetInt);
    public static readonly GetIntEntry QvMemDataHolder_GetInt = Entry<GetIntEntry>(nameof(QvMemDataHolder_GetInt), CompanionLibrary.GetInt);
    public static readonly SetNumberEntry QvMemDataHolder_SetNumber = Entry<SetNumberEntry>(nameof(QvMemDataHolder_SetNumber), CompanionLibrary.SetNumber);
    public static readonly GetNumberEntry QvMemDataHolder_GetNumber = Entry<GetNumberEntry>(nameof(QvMemDataHolder_GetNumber), CompanionLibrary.GetNumber);
    public static readonly SetDataEntry QvMemDataHolder_SetRawData = Entry<SetDataEntry>(nameof(QvMemDataHolder_SetRawData), CompanionLibrary.SetRawData);
    public static readonly GetDataEntry QvMemDataHolder_GetRawData = Entry<GetDataEntry>(nameof(QvMemDataHolder_GetRawData), CompanionLibrary.GetRawData);

    public static readonly ContextEntry QvCreateContext = Entry<ContextEntry>(nameof(QvCreateContext), CompanionLibrary.CreateContext);
    public static readonly ObjectEntry Delete_QvContext = Entry<ObjectEntry>(nameof(Delete_QvContext), CompanionLibrary.Delete);
    public static readonly AddressEntry QvContext_GetDefaultKey = Entry<AddressEntry>(nameof(QvContext_GetDefaultKey), CompanionLibrary.GetSelf);
    public static readonly AddressEntry QvContext_GetDataHolder = Entry<AddressEntry>(nameof(QvContext_GetDataHolder), CompanionLibrary.GetSelf);
    public static readonly CodeEntry QvContext_Encode = Entry<CodeEntry>(nameof(QvContext_Encode), CompanionLibrary.Encode);
    public static readonly CodeEntry QvContext_Decode = Entry<CodeEntry>(nameof(QvContext_Decode), CompanionLibrary.Decode);

    public static readonly PushTouchEntry QvAndroidPushTouchEvent = Entry<PushTouchEntry>(nameof(QvAndroidPushTouchEvent), CompanionLibrary.PushTouch);
    public static readonly PopTouchEntry QvAndroidPopTouchEvent = Entry<PopTouchEntry>(nameof(QvAndroidPopTouchEvent), CompanionLibrary.PopTouch);
    public static readonly SizeEntry QvAndroidTouchStructureMemSize =
        Entry<SizeEntry>(nameof(QvAndroidTouchStructureMemSize), static () => (uint)Marshal.SizeOf<AndroidTouchEvent>());

    /// <summary>Called with an error message if encrypting or decrypting a string throws an exception.</summary>
    public static LogDelegate? LogCallBack { get; set; }

    public static void Log(string text) => LogCallBack?.Invoke(text);

    public static bool QvForceFlush_s(nint file) => QvForceFlush(file) > 0;

    /// <summary>Returns the folder for crash reports, which are uploaded at the next start.</summary>
    public static string QvCrashDirstr() => Folder(QvCrashDir);

    public static string QvDataDirstr() => Folder(QvDataDir);

    public static string QvCacheDirstr() => Folder(QvCacheDir);

    public static void QvAndroidPushTouchEvent_NeverCall(AndroidTouchEvent record) =>
        QvAndroidPushTouchEvent(record.FingerId, record.ActionType, record.X, record.Y, record.EventTime, record.Pressure);

    private static T Entry<T>(string name, T standIn) where T : Delegate => CompanionLibrary.Entry(name, standIn);

    private static string Folder(FolderEntry entry)
    {
        nint address = entry(out int length);
        return Read(address, length);
    }

    /// <summary>Copies a UTF-8 string from native memory.</summary>
    internal static unsafe string Read(nint address, int length) =>
        address == 0 ? "" : Encoding.UTF8.GetString((byte*)address, length);
}
