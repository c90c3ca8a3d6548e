using System;
using System.Diagnostics;
using System.IO;
using System.Threading.Tasks;

namespace Zorva.Tests;

/// <summary>A virtual display for one program, so that tests never move the developer's mouse or capture other windows.</summary>
internal sealed partial class VirtualDisplay : IDisposable
{
    public const int Width = 1334, Height = 750;

    /// <summary>The exit code of the program "timeout" if it had to kill another program.</summary>
    private const int Expired = 124;

    private readonly string _data = Directory.CreateTempSubdirectory("zorva-test-").FullName;
    private readonly Process _server;
    private readonly string _name;

    public VirtualDisplay(string options = "")
    {
        Needs("Xvfb");
        // Without -noreset, the server resets when its last client disconnects, and rejects connections meanwhile.
        _server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -nolisten tcp -noreset {options}") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // If the server can't start, it prints thousands of lines before it exits. It would block if nothing read them.
        string error = "";
        _server.ErrorDataReceived += (_, e) => error = e.Data is { Length: > 0 } line ? line : error;
        _server.BeginErrorReadLine();
        Task<string?> number = _server.StandardOutput.ReadLineAsync();
        if (number.Wait(Patience.Milliseconds) && number.Result != null)
        {
            _name = ":" + number.Result;
            return;
        }
        _server.Kill();
        _server.WaitForExit();
        throw new InvalidOperationException($"Xvfb can't start, so there is no display for the window: {error}");
    }

    /// <summary>Called before another program is used, which may not be installed.</summary>
    public static Action<string> Needs { get; set; } = static _ => { };

    public Process Start(string program, string arguments, bool usesAllCores = false)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = _name;
        start.Environment["XDG_DATA_HOME"] = _data;
        // The CPU renders everything. By default, only use one core, because other tests run in parallel.
        if (!usesAllCores) start.Environment["LP_NUM_THREADS"] = "1";
        return Process.Start(start)!;
    }

    /// <summary>Runs xdotool, which moves the mouse, clicks, types and finds windows. Returns its output.</summary>
    public string Do(string actions) => Run("xdotool", actions);

    /// <summary>Copies text to the clipboard, as another program would.</summary>
    public void Copy(string text)
    {
        Needs("xclip");
        string file = Path.Combine(_data, "copied");
        File.WriteAllText(file, text);
        // xclip keeps running to provide the text. If it inherited this process's output pipes, their readers would wait for it to exit.
        using Process tool = Process.Start("sh", ["-c", $"DISPLAY={_name} xclip -selection clipboard {file} >/dev/null 2>&1"]);
        tool.WaitForExit();
    }

    /// <summary>Changes the screen's resolution, which can't exceed the initial one.</summary>
    public void Resize(int width, int height)
    {
        string mode = $"{width}x{height}";
        Run("xrandr", $"--newmode {mode} 1 {width} {width} {width} {width} {height} {height} {height} {height}");
        Run("xrandr", $"--addmode screen {mode}");
        Run("xrandr", $"--output screen --mode {mode}");
    }

    private string Run(string program, string arguments)
    {
        Needs(program);
        using Process tool = Start("timeout", $"{Patience.Milliseconds / 1000} {program} {arguments}");
        string result = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return tool.ExitCode == Expired ? throw new TimeoutException($"\"{program} {arguments}\" didn't end within two minutes.") : result;
    }

    /// <summary>Takes a screenshot: three bytes (RGB) per pixel, from the top left.</summary>
    public byte[] Screenshot()
    {
        Needs("import");
        using Process tool = Start("import", "-window root -depth 8 rgb:-");
        var pixels = new byte[Width * Height * 3];
        int count = tool.StandardOutput.BaseStream.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false);
        return count == pixels.Length ? pixels : throw new IOException("Could not take a screenshot of the display: " + tool.StandardError.ReadToEnd());
    }

    public void Dispose()
    {
        _server.Kill();
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
