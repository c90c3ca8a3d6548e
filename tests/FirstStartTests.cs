/*
 * Checks how functions of the shell script prepare.sh behave in situations that a test machine
 * rarely has, such as missing packages or an interrupted build. Each test case works in its own
 * temporary folder. Replace fills it with small bash scripts named like system programs, Run puts
 * the folder first in PATH, loads prepare.sh and runs the given commands, and AssertOutput
 * compares the error output and the exit status. Scripts must be written before Run, which makes
 * them executable.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests the first start of <c>./play</c>. Runs functions of tools/prepare.sh, with scripts in place of system programs.</summary>
public sealed class FirstStartTests : IDisposable
{
    private static readonly string s_prepare = TestGame.Project + "/tools/prepare.sh";

    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-start-").FullName;

    public FirstStartTests()
    {
        // Run's "chmod +x *" relies on these too: in an empty folder, the pattern would match
        // nothing and chmod would end the step with an error.
        foreach (string folder in (string[])["src/obj", "tests", "bench", "tools/obj"]) Directory.CreateDirectory($"{_folder}/{folder}");
    }

    [Theory]
    [InlineData("x86_64", 0, "started")]
    [InlineData("aarch64", 1, "This machine is aarch64")]
    public void The_game_starts_only_on_x86_64_PCs(string machine, int status, string message)
    {
        Replace("uname", "echo " + machine);
        // HOSTTYPE claims a PC in both cases, so need_pc has to ask uname. The step reaches "say
        // started" only if need_pc lets it continue.
        AssertOutput(Run("HOSTTYPE=x86_64-linux; need_pc; say started"), message, status);
    }

    /// <summary>
    /// The cases, in order: a lock that is gone at the second call; no server reachable; an
    /// installation that would remove the package ink; one that removes only a .NET 8 package,
    /// which is accepted; and one reachable server out of two, which gives another message than no
    /// connection at all.
    /// </summary>
    [Theory]
    [InlineData("[ -e tried ] || { touch tried; echo 'E: Could not get lock /var/lib/dpkg/lock-frontend.'; exit 100; }", 0, "Waiting for another program")]
    [InlineData("echo \"Err:1 http://here Could not resolve 'here'\"; [ $1 = update ]", 1, "Zorva needs to download some packages")]
    [InlineData("[[ $* != *' -s '* ]] || echo 'Remv ink [1.0]'; [[ $* != *--no-remove* ]] || { echo 'E: Packages need to be removed but remove is disabled.'; exit 100; }", 1, "need to be removed")]
    [InlineData("[[ $* != *' -s '* ]] || echo 'Remv dotnet-host-8.0 [8.0.1]'; [[ $* != *--no-remove* ]] || exit 100", 0, "Installing packages: quill")]
    [InlineData("echo \"Hit:1 http://here\"; echo \"Err:2 http://gone Could not resolve 'gone'\"; [ $1 = update ]", 1, "Could not install quill")]
    public void A_player_is_told_why_packages_cannot_be_installed(string apt, int status, string message)
    {
        // Fails with a German text unless LC_ALL is C, because the messages can only be recognized
        // in a known language.
        Replace("apt-get", "[ \"$LC_ALL\" = C ] || { echo 'E: Sperre oder Netz fehlen'; exit 100; }; " + apt);
        // With -n it just succeeds. Otherwise it runs the command as the current user, so that the
        // apt-get above is reached.
        Replace("sudo", "[ \"$1\" = -n ] || exec \"$@\"");
        Replace("dpkg-query", "");
        Replace("sleep", "");
        AssertOutput(Run("install_missing quill"), message, status);
    }

    /// <summary>.NET's install script creates this folder, but doesn't add it to PATH.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_SDK_in_the_home_folder_is_found_even_if_an_older_one_is_in_PATH(bool hasOlder)
    {
        if (hasOlder) Replace("dotnet", "echo '8.0.100 [/usr/lib/dotnet/sdk]'");
        Directory.CreateDirectory(_folder + "/.dotnet");
        Replace(".dotnet/dotnet", "echo \"10.0.100 [$HOME/.dotnet/sdk]\"");
        // Run's "chmod +x *" skips names that start with a dot. PATH then holds only the test
        // folder, which hides the machine's own SDK but also grep, hence the link. The last dotnet
        // writes to the error output because AssertOutput reads only that.
        AssertOutput(Run("chmod +x .dotnet/dotnet; ln -s $(command -v grep) .; PATH=$PWD; find_sdk; dotnet >&2"), "10.0.100");
    }

    /// <summary>If <c>./play</c> receives the signal, the compiler must stop too. Incomplete files would break all later builds.</summary>
    [Theory]
    [InlineData("TERM")]
    [InlineData("KILL")]
    public void An_interrupted_build_leaves_no_running_processes_and_no_incomplete_files(string signal)
    {
        string started = _folder + "/started";
        Replace("dotnet", "echo whole >src/obj/Engine.dll");
        AssertOutput(Run("in_turn build"), "Building");
        // Ignores INT and TERM, and sleep inherits this, so only KILL can end them. The file
        // "started" receives the process number of sleep.
        Replace("dotnet", "trap '' INT TERM; echo half >src/obj/Client.dll; sleep 300 & echo $! >started; wait");
        using ProgramRun build = Run("in_turn build");
        // The shell creates the file before echo fills it. Only the final newline shows that the
        // number is complete.
        Patience.Until(() => File.Exists(started) && File.ReadAllText(started).EndsWith('\n'), () => Thread.Sleep(10));
        build.Signal(signal);
        build.End();
        string left = File.ReadAllText(started).Trim();
        Patience.Until(() => !IsRunning(left), () => Thread.Sleep(10));
        Replace("dotnet", "ls src/obj; exit 1");
        AssertOutput(Run("in_turn build"), "\nEngine.dll\nThe build failed", status: 1);
    }

    /// <summary>Before the first build by a script, the state of all other builds is unknown.</summary>
    [Fact]
    public void A_build_deletes_unfinished_Release_builds_but_keeps_those_of_the_debugger()
    {
        // The listing shows what is left when dotnet starts. A Release file would stand before or
        // after the Debug line and break up the expected text.
        Replace("dotnet", "find src -name '*.dll'; exit 1");
        AssertOutput(Run("for name in Debug Release; do mkdir -p src/bin/$name; touch src/bin/$name/Client.dll; done; in_turn build"), "first time.\nsrc/bin/Debug/Client.dll\nThe build failed", status: 1);
    }

    /// <summary>A full disk or a power cut during a build can leave empty files in NuGet's folders.</summary>
    [Fact]
    public void A_build_deletes_NuGet_packages_that_an_interrupted_build_left_incomplete()
    {
        // One file of quill is empty and one is whole, while ink has only a whole one. This is
        // NuGet's default place, because Run sets HOME and removes NUGET_PACKAGES.
        foreach ((string file, string text) in ((string, string)[])[("packages/quill/1.0/quill.nuspec", "<package />"), ("packages/quill/1.0/lib/quill.dll", ""), ("packages/ink/2.0/ink.nuspec", "<package />"), ("NuGet/NuGet.Config", "")])
        {
            string path = $"{_folder}/.nuget/{file}";
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        Replace("dotnet", "find .nuget -type f; exit 1");
        AssertOutput(Run("in_turn build"), "\n.nuget/packages/ink/2.0/ink.nuspec\nThe build failed", status: 1);
    }

    [Fact]
    public void A_failed_build_names_the_full_disk()
    {
        Replace("dotnet", "exit 1");
        // The path contains a space, so the message is only right if the rest of the line is used,
        // not just its second word.
        Replace("df", "echo 'Avail Mounted on'; echo '   12 /media/ann/My disk'");
        AssertOutput(Run("in_turn build"), "Only 12 MB are free on /media/ann/My disk. ", status: 1);
    }

    /// <summary><c>./play</c> accepts style warnings. <c>./test</c> can only report them if it compiles the project again.</summary>
    [Fact]
    public void A_project_with_warnings_is_compiled_again_by_the_next_build()
    {
        // The brackets at the end of the warning name its project, Client. Engine has no warning
        // and must keep its compiled file.
        Replace("dotnet", "for name in Client Engine; do mkdir -p src/$name/obj/Release/net10.0; touch src/$name/obj/Release/net10.0/Zorva.$name.dll; done; " +
            "echo \"$PWD/src/Client/Role.cs(2,1): warning IDE0005: Using directive is unnecessary. (https://help) [$PWD/src/Client/Client.csproj]\"");
        AssertOutput(Run("in_turn build; find src -name '*.dll' >&2"), "first time.\nsrc/Engine/obj/Release/net10.0/Zorva.Engine.dll\n");
    }

    [Fact]
    public void Warnings_about_the_content_are_repeated_at_every_start_until_it_has_changed()
    {
        // When grep finds nothing it returns 1, which would look like a failure of the tool
        // without "|| true".
        Replace("Zorva.ContentTool", "grep -H bad Assets/Zorva/* >&2 || true");
        const string Start = "make_content .; ";
        AssertOutput(Run($"DOTNET_ROOT=.; mkdir -p Assets/Zorva; echo bad >Assets/Zorva/Mage; {Start + Start} echo good >Assets/Zorva/Mage; {Start} say end"), "Assets/Zorva/Mage:bad\nAssets/Zorva/Mage:bad\nend");
    }

    /// <summary>Some editors lock a file by creating a broken symbolic link next to it.</summary>
    [Fact]
    public void Editing_a_file_behind_a_symbolic_link_triggers_a_build()
    {
        File.CreateSymbolicLink(_folder + "/src/.#Slime.lua", "maker@machine.1234");
        File.CreateSymbolicLink(_folder + "/src/Slime.lua", "../Shared.lua");
        const string Build = "if_changed game src made eval 'cat src/Slime.lua | tee -a made >&2'; ";
        // The new text is in Shared.lua, outside src. The expected output needs a run before the
        // change, which prints "one", and a run after it, which prints "one" and "two".
        AssertOutput(Run($"DOTNET_ROOT=.; echo one >Shared.lua; {Build + Build} echo two >>Shared.lua; {Build + Build}"), "one\none\ntwo\n");
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Replace(string program, string script) => File.WriteAllText($"{_folder}/{program}", $"#!/bin/bash\n{script}\n");

    /// <summary>
    /// Returns without waiting, so that a test can send a signal meanwhile. The caller must dispose
    /// the result, as AssertOutput does.
    /// </summary>
    private ProgramRun Run(string step)
    {
        // Bash takes the argument after the command as $0, so this loads prepare.sh into the same
        // shell as the step.
        var start = new ProcessStartInfo("bash", ["-euo", "pipefail", "-c", $"chmod +x *; . \"$0\"; {step}", s_prepare]) { WorkingDirectory = _folder, RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["HOME"] = _folder;
        start.Environment.Remove("NUGET_PACKAGES");
        start.Environment["PATH"] = _folder + ":" + Environment.GetEnvironmentVariable("PATH");
        return new(Process.Start(start)!);
    }

    private static bool IsRunning(string process)
    {
        try
        {
            // A zombie process still has this file, but it is empty.
            return File.ReadAllText($"/proc/{process}/cmdline").Length > 0;
        }
        catch (IOException)
        {
            // The folder in /proc disappears with the process, so a failed read means that it has
            // ended.
            return false;
        }
    }

    private static void AssertOutput(ProgramRun start, string message, int status = 0)
    {
        using (start)
        {
            int ended = start.End();
            Assert.Contains(message, start.Errors);
            Assert.Equal(status, ended);
        }
    }
}
