using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using System.Threading;
using Microsoft.Win32.SafeHandles;

namespace Zorva.Relay;

/// <summary>
/// The terminal in which the relay was started. It may lie in the background, where nothing can be read, and it may be
/// closed: the battles go on.
/// </summary>
internal sealed class Terminal(TextWriter output) : TextWriter
{
    /// <summary>SIGTTIN, which the system sends to whoever reads in a terminal's background. Unless he ignores it, it stops him.</summary>
    private const int ReadsInBackground = 21;
    private const nint Ignored = 1;

    /// <summary>Once the terminal is closed, as it was before: nobody can tell it any more.</summary>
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
            // Nobody is there to read it.
        }
    }

    /// <summary>Hands on the lines of standard input, as long as there can be more.</summary>
    public static void ReadLines(Action<string> take)
    {
        SetSignal(ReadsInBackground, Ignored);
        // Not the console's own reader: it sets the terminal up, which also stops a program in the background.
        using var input = new StreamReader(new FileStream(new SafeFileHandle(0, ownsHandle: false), FileAccess.Read));
        while (true)
        {
            LookWhereItLies();
            try
            {
                if (input.ReadLine() is not { } line) return;
                take(line);
            }
            catch (IOException)
            {
                // It may come to the front again.
                Thread.Sleep(500);
            }
            catch (UnauthorizedAccessException)
            {
                return;
            }
        }
    }

    private static void LookWhereItLies()
    {
        // Behind the program's name: its state, parent, group, session, terminal, and the group in front there.
        string[] words = File.ReadAllText("/proc/self/stat").Split(") ")[^1].Split(' ');
        if (words[5] != "-1") IsInBackground = words[2] != words[5];
    }

    [DllImport("libc.so.6", EntryPoint = "signal")]
    private static extern nint SetSignal(int signal, nint handler);
}
