using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using System.Threading;
using Microsoft.Win32.SafeHandles;

namespace Zorva.Relay;

/// <summary>
/// The terminal in which the relay was started. Battles continue when the relay is moved to the background, where it can't read
/// input, and when the terminal is closed.
/// </summary>
internal sealed class Terminal(TextWriter output) : TextWriter
{
    /// <summary>Sent to a background process that reads from the terminal. Stops the process unless ignored.</summary>
    private const int SigTtin = 21;
    private const nint SigIgn = 1;

    /// <summary>Whether the relay runs in the background. Keeps its last value once the terminal is closed.</summary>
    public static bool IsInBackground { get; private set; }

    public override Encoding Encoding => output.Encoding;

    public override void Write(char letter) => Write(letter.ToString());

    public override void Write(string? text)
    {
        try
        {
            output.Write(text);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The terminal is closed, so there is no one to read this.
        }
    }

    /// <summary>Passes on each line of standard input until it ends.</summary>
    public static void ReadLines(Action<string> take)
    {
        SetSignal(SigTtin, SigIgn);
        // Console.In would configure the terminal, which stops a background process.
        using var input = new StreamReader(new FileStream(new SafeFileHandle(0, ownsHandle: false), FileAccess.Read));
        while (true)
        {
            UpdateForeground();
            try
            {
                if (input.ReadLine() is not { } line) return;
                take(line);
            }
            catch (IOException)
            {
                // In the background. Try again later: the relay may return to the foreground.
                Thread.Sleep(500);
            }
            catch (UnauthorizedAccessException)
            {
                return;
            }
        }
    }

    private static void UpdateForeground()
    {
        // The fields after the program's name: state, parent, process group, session, terminal, the terminal's foreground group.
        string[] words = File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ');
        if (words[5] != "-1") IsInBackground = words[2] != words[5];
    }

    [DllImport("libc.so.6", EntryPoint = "signal")]
    private static extern nint SetSignal(int signal, nint handler);
}
