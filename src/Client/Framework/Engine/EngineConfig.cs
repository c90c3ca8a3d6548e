namespace QVEngine;

/// <summary>The framework's constants, including file names that the content tool also uses.</summary>
public static class EngineConfig
{
    public const int Autofit_Resolution_Width = 1920;
    public const int Autofit_Resolution_Height = 1080;

    public const int Max_Asset_Load_Session_Count = 4;
    public const int Web_Max_Session_Count = 4;
    public const int Web_Retry_Count = 3;
    public const int Web_Response_TimeOut = 10000;
    public const int Web_ReadWrite_TimeOut = 180000;
    public const int Web_Buffer_Size = 4096;
    public const bool Web_GZip = false;

    public const string Version_Folder = "Version";
    public const string Version_Name = "Version.bytes";
    public const string Version_Path = Version_Folder + "/" + Version_Name;
    public const string FileIndices_Name = "FileIndex.bytes";
    public const string FileIndices_Path = Version_Folder + "/" + FileIndices_Name;

    /// <summary>In a file index, the entry with this file name lists the built-in assets. All other entries describe bundles.</summary>
    public const string Resources_Folder_Mark = "Resources";
    public const string Localization_Folder_Name = "Localization";
    public const string Invariant_Language_Name = "Invariant";
    public const string Empty_Version = "0.0.0";

    public const string Back_File_Suffix = ".bak";
    public const string Tmp_File_Suffix = ".tmp";
    public const string Binary_Assets_Postfix = ".bytes";
    public const string AssetBundle_Suffix = ".bundle";
    public const string Assets_Path = "Assets";

    // Names and folders for the content tools.
    public const string GameName = "Zorva";
    public const string GameMenuName = "Zorva/";
    public const string AssetBundleOutPath = Assets_Path + "/StreamingAssets";
    public const string AssetsDevRelativePath = Assets_Path + "/" + GameName;
    public const string LuaDevRelativePath = AssetsDevRelativePath + "/LuaScript";
    public const string LuaReleaseRelativePath = AssetsDevRelativePath + "/Resources/LuaScript";

    /// <summary>Content in folders of this name is only available in development mode.</summary>
    public const string DevelopFolder = "/Develop/";

    /// <summary>Whether bundle file names include the content's hash. Set once during start-up.</summary>
    public static WriteOnce<bool> AssetBundlesNameWithGUID { get; internal set; } = new(true);
}
