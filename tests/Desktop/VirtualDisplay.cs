using System;
using System.Diagnostics;
using System.IO;

namespace Zorva.Tests;

/// <summary>A display of its own for one program, so that tests never take the developer's mouse or see other windows.</summary>
internal sealed partial class VirtualDisplay : IDisposable
{
    public const int Width = 1334, Height = 750;

    private readonly string _data = Directory.CreateTempSubdirectory("zorva-test-").FullName;
    private readonly Process _server;
    private readonly string _name;

    public VirtualDisplay(string options = "")
    {
        // It would begin anew whenever its last guest leaves, and turn away whoever comes at that moment.
        _server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -nolisten tcp -noreset {options}") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // It complains thousands of times before it gives up, and waits for somebody who reads that.
        string complaint = "";
        _server.ErrorDataReceived += (_, e) => complaint = e.Data is { Length: > 0 } line ? line : complaint;
        _server.BeginErrorReadLine();
        if (_server.StandardOutput.ReadLine() is { } number)
        {
            _name = ":" + number;
            return;
        }
        _server.WaitForExit();
        throw new InvalidOperationException($"Xvfb can't start, so there is no display for the window: {complaint}");
    }

    public Process Start(string program, string arguments, bool usesAllCores = false)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = _name;
        start.Environment["XDG_DATA_HOME"] = _data;
        // Pictures are drawn by the processor: one core is enough for a test, and leaves the others to the rest.
        if (!usesAllCores) start.Environment["LP_NUM_THREADS"] = "1";
        return Process.Start(start)!;
    }

    /// <summary>Moves the mouse, presses its button, types, looks for windows: what xdotool understands, and what it says.</summary>
    public string Do(string actions) => Run("xdotool", actions);

    /// <summary>Puts a text into the clipboard, as another program would.</summary>
    public void Copy(string text)
    {
        string file = Path.Combine(_data, "copied");
        File.WriteAllText(file, text);
        // It stays in the background to hand out the text, and must not keep the pipes open that others read to their end.
        using Process tool = Process.Start("sh", ["-c", $"DISPLAY={_name} xclip -selection clipboard {file} >/dev/null 2>&1"]);
        tool.WaitForExit();
    }

    /// <summary>Gives the screen another resolution, at most the first one.</summary>
    public void Resize(int width, int height)
    {
        string mode = $"{width}x{height}";
        Run("xrandr", $"--newmode {mode} 1 {width} {width} {width} {width} {height} {height} {height} {height}");
        Run("xrandr", $"--addmode screen {mode}");
        Run("xrandr", $"--output screen --mode {mode}");
    }

    private string Run(string program, string arguments)
    {
        using Process tool = Start(program, arguments);
        string said = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        return said;
    }

    /// <summary>Three bytes for each pixel, from the top left.</summary>
    public byte[] Picture()
    {
        using Process tool = Start("import", "-window root -depth 8 rgb:-");
        var pixels = new byte[Width * Height * 3];
        int count = tool.StandardOutput.BaseStream.ReadAtLeast(pixels, pixels.Length, throwOnEndOfStream: false);
        return count == pixels.Length ? pixels : throw new IOException("The display gave no picture: " + tool.StandardError.ReadToEnd());
    }

    public void Dispose()
    {
        _server.Kill();
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
