using System;
using System.Globalization;
using System.IO;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Threading;
using Game;
using Zorva.Engine;

namespace Zorva.Relay;

internal static class Program
{
    private static int Main(string[] arguments)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // Disable the log of the game's network code, which reports every malformed packet. The relay has its own, rate-limited log.
        EngineLog.Output = TextWriter.Null;
        Console.SetOut(new Terminal(Console.Out));
        try
        {
            RelayOptions options = RelayOptions.Read(arguments);
            if (options.ShowsHelp)
            {
                Console.WriteLine(RelayOptions.Help);
                return 0;
            }
            PacketPool.Init();
            ProtocolUtil.Init();
            using var relay = new Relay(options);
            // Handle these signals explicitly. In a container, the relay may be process 1, which ignores signals that it doesn't handle.
            using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
            using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
            // The system sends SIGHUP when the terminal is closed. Ignore it if the relay runs in the background.
            using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, static signal => signal.Cancel = Terminal.IsInBackground);
            new Thread(() => Terminal.ReadLines(relay.Commands.Enqueue)) { IsBackground = true, Name = "Commands" }.Start();
            relay.Run();
            return 0;

            void Quit(PosixSignalContext signal)
            {
                signal.Cancel = true;
                relay.Commands.Enqueue("quit");
            }
        }
        catch (ArgumentException e)
        {
            Console.Error.WriteLine(e.Message);
            return 2;
        }
        catch (SocketException e)
        {
            Console.Error.WriteLine($"The relay can't open its port: {e.Message}. Stop the program that uses it, or choose another port with --port.");
            return 1;
        }
    }
}
