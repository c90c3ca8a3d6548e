using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using System.Threading;
using Microsoft.Win32.SafeHandles;

namespace Zorva.Relay;

/// <summary>
/// The terminal in which the relay was started. The relay can also run in the background, but then it can't read commands.
/// </summary>
internal sealed class Terminal(TextWriter output) : TextWriter
{
    /// <summary>
    /// The number of SIGTTIN. The system sends this signal to background processes that read from the terminal. The signal suspends them
    /// unless they ignore it.
    /// </summary>
    private const int SigTtin = 21;
    private const nint SigIgn = 1;

    /// <summary>Whether the relay runs in the background. Keeps its last value after the terminal has been closed.</summary>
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
            // Ignore the error: the terminal was closed, so nobody would see the text.
        }
    }

    /// <summary>Calls <paramref name="take"/> for each line of standard input. Returns when the input ends.</summary>
    public static void ReadLines(Action<string> take)
    {
        SetSignal(SigTtin, SigIgn);
        // Don't use Console.In: it would configure the terminal, and the system suspends background processes that do this.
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
                // Reading fails while the relay runs in the background. Try again later, because it may return to the foreground.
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
        // The fields after the program's name are: state, parent, process group, session, terminal, the terminal's foreground group.
        string[] words = File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ');
        if (words[5] != "-1") IsInBackground = words[2] != words[5];
    }

    [DllImport("libc.so.6", EntryPoint = "signal")]
    private static extern nint SetSignal(int signal, nint handler);
}
