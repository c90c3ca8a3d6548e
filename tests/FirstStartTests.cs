using System;
using System.Diagnostics;
using System.IO;
using Xunit;

namespace Zorva.Tests;

/// <summary>What <c>./play</c> does before there is a game: tools/prepare.sh, with scripts in place of the system's programs.</summary>
public sealed class FirstStartTests : IDisposable
{
    private static readonly string s_prepare = Path.GetDirectoryName(Engine.Folders.ApplicationData) + "/tools/prepare.sh";

    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-start-").FullName;

    [Theory]
    [InlineData("[ -e tried ] || { touch tried; echo 'E: Could not get lock /var/lib/dpkg/lock-frontend.'; exit 100; }", 0, "Waiting for another program")]
    [InlineData("echo \"Err:1 http://here Could not resolve 'here'\"; [ $1 = update ]", 1, "The first start needs the internet")]
    [InlineData("echo \"Hit:1 http://here\"; echo \"Err:2 http://gone Could not resolve 'gone'\"; [ $1 = update ]", 1, "Could not install quill")]
    public void A_player_reads_why_packages_do_not_come(string apt, int status, string message)
    {
        Replace("apt-get", "[ \"$LC_ALL\" = C ] || { echo 'E: Sperre oder Netz fehlen'; exit 100; }; " + apt);
        Replace("sudo", "[ \"$1\" = -n ] || exec \"$@\"");
        Replace("dpkg-query", "");
        Replace("sleep", "");
        using Process start = Run("install_missing quill");
        Assert.Contains(message, start.StandardError.ReadToEnd());
        start.WaitForExit();
        Assert.Equal(status, start.ExitCode);
    }

    /// <summary>A build has its own idea of when it ends, and what it leaves half written would break all later ones.</summary>
    [Fact]
    public void Who_ends_a_build_leaves_nothing_running_and_no_half_file()
    {
        Replace("dotnet", "trap '' INT TERM; mkdir -p src/obj; echo half >src/obj/Zorva.dll; sleep 300 & echo $! >started; wait");
        using Process build = Run("in_turn build Zorva.slnx");
        string started = _folder + "/started";
        Patience.Until(() => File.Exists(started) && File.ReadAllText(started).EndsWith('\n'), () => System.Threading.Thread.Sleep(10));
        using Process kill = Process.Start("bash", $"-c \"kill {build.Id}\"");
        Assert.True(build.WaitForExit(Patience.Milliseconds));
        string left = $"/proc/{File.ReadAllText(started).Trim()}/cmdline";
        Patience.Until(() => !File.Exists(left) || File.ReadAllText(left).Length == 0, () => System.Threading.Thread.Sleep(10));
        Assert.Empty(Directory.GetFiles(_folder + "/src/obj"));
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Replace(string program, string script) => File.WriteAllText($"{_folder}/{program}", $"#!/bin/bash\n{script}\n");

    private Process Run(string step)
    {
        var start = new ProcessStartInfo("bash", ["-euc", $"chmod +x *; . '{s_prepare}'; {step}"]) { WorkingDirectory = _folder, RedirectStandardError = true };
        start.Environment["PATH"] = _folder + ":" + Environment.GetEnvironmentVariable("PATH");
        return Process.Start(start)!;
    }
}
