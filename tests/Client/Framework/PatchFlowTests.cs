/*
 * Runs the game's patch process against a local content server. The first test checks the decision
 * that follows from the local and the server version; the second downloads an index and a bundle,
 * and checks what is installed and shown. The address of the content server is static, so it is
 * redirected for each test and restored afterwards.
 */
using System;
using System.IO;
using System.Text;
using Game;
using Xunit;
using Zorva.Engine;
using Version = QVEngine.Version;

namespace Zorva.Tests;

public sealed class PatchFlowTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly ContentServer _server = new();
    /// <summary>
    /// Field initialisers run before the constructor body, so this still holds the real address
    /// when the constructor replaces it.
    /// </summary>
    private readonly string _contentAddress = GameConst.dynamicUpdate_CdnUrl;

    // In a scene, this component would start the game automatically. In a template, it doesn't.
    private readonly GameInit _boot = SceneObject.NewTemplate("boot").Add<GameInit>();

    public PatchFlowTests() => GameConst.dynamicUpdate_CdnUrl = _server.Url;

    public void Dispose()
    {
        GameConst.dynamicUpdate_CdnUrl = _contentAddress;
        _server.Dispose();
        _run.Dispose();
    }

    /// <summary>
    /// A different major version rules out a patch, and a different minor version starts one, even
    /// downwards from 1.3.0 to 1.2.9. The last number doesn't matter: 1.2.5 starts directly with
    /// server version 1.2.0.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.2.3", "Do Not Need Update, Directly Start Game")]
    [InlineData("1.2.5", "1.2.0", "Do Not Need Update, Directly Start Game")]
    [InlineData("1.2.5", "1.3.0", "Start Update Game")]
    [InlineData("1.3.0", "1.2.9", "Start Update Game")]
    [InlineData("1.9.9", "2.0.0", "Should Update Game App")]
    [InlineData("1.0.0", "0.9.0", "Not Support serverVersion.MajorVersion < dynamicUpdateVersion.MajorVersion!")]
    public void The_server_version_decides_whether_the_game_downloads_a_patch(string local, string server, string decision)
    {
        using LogLines log = new();
        _run.Engine.DynamicUpdatedVersion = Version.FromString(local);
        new GameDynamicUpdate(_boot) { serverVersion = Version.FromString(server)! }.compareLocalVersion();
        Assert.Contains(log, line => line.EndsWith("compareLocalVersion: " + decision));
        // The server version becomes the required one at this point only if the game starts
        // directly.
        Assert.Equal(decision.StartsWith("Do Not") ? server : "0.0.0", _run.Engine.RequiredVersion.ToString());
    }

    [Theory]
    [InlineData("abc", true)]
    [InlineData("broken", false)]
    public void The_game_starts_only_if_the_patch_was_installed_correctly(string file, bool starts)
    {
        // The entry holds the size and MD5 hash of "abc", so the content "broken" fails the check.
        _server.Files["/Version/index"] = Encoding.UTF8.GetBytes("ui/a.bundle\t\t900150983CD24FB0D6963F7D28E17F72\t3\tUi/A.prefab;\t\n");
        _server.Files["/ui/a.bundle"] = Encoding.UTF8.GetBytes(file);
        _boot.GameInitPanel = new SceneObject("panel");
        SceneObject display = new("DynamicUpdate", _boot.GameInitPanel) { Active = false };
        Label percent = new SceneObject("percent", display).Add<Label>();

        using LogLines log = new();
        new GameDynamicUpdate(_boot) { serverVersion = Version.FromString("0.1.0")!, fileIndexName = "index" }.compareLocalVersion();
        // Success and failure log different lines, and the loop stops at the one expected for this
        // case.
        _run.Loop.StepUntil(() => log.Exists(line => line.EndsWith(starts ? "Begin to load indices file: " : "updateFilesFinish: Error")));

        Assert.Equal("0%", percent.Text);
        Assert.Equal(!starts, display.Active);
        Assert.Equal(starts, _run.Engine.FileManager.HasBundleFile("Ui/A"));
        // After a failed download neither the version nor the index may be saved, or the game
        // would take the patch for installed.
        Assert.Equal(starts ? "0.1.0" : "0.0.0", _run.Engine.FileManager.ReadLocalVersion().ToString());
        Assert.Equal(starts, File.Exists(_run.Engine.FileManager.FullDynamicFileIndicesPath));
    }
}
