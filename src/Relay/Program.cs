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
        // Each packet that can't be read would write one. The relay says itself what there is to say.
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
            // A container's first process isn't ended by signals that it doesn't take.
            using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
            using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
            // Sent when the terminal is closed. It ends what runs in front.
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
            Console.Error.WriteLine($"The relay can't listen: {e.Message}. --port chooses another port.");
            return 1;
        }
    }
}
