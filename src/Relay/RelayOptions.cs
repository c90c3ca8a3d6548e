/*
 * Turns the command line into the settings that the relay and its lobby run with. Read starts from
 * the defaults in the property initializers, overwrites them option by option, and then checks the
 * rules that involve several options. Bots and Teams are computed on access, because their
 * defaults depend on other options that may come later on the command line. Invalid input ends in
 * an ArgumentException, whose message Program prints before it exits with code 2.
 */
using System;
using System.Collections.Generic;
using System.Globalization;

namespace Zorva.Relay;

/// <summary>The relay's command-line options.</summary>
internal sealed record RelayOptions
{
    /// <summary>
    /// The defaults and commands are repeated here by hand, so a change to an initializer below or
    /// to Relay.Execute must be made here too.
    /// </summary>
    public const string Help = """
        ./relay [options]
          --players N      start the battle when N players have joined (default: 2)
          --bots N         number of bots (default: fill all free places)
          --match ID       game mode: 1 star battle, 2 last one standing (default: 1)
          --teams N        number of teams the players are split into (default: 1, all players
                           together against bots; a team of a star battle has three places).
                           0: everyone for themselves, the default for last one standing
          --wait N         seconds to choose a role once everyone has joined (default: 10)
          --open           accept connections from other machines. For friends outside your local
                           network, forward the port on your router (TCP and UDP)
          --password WORD  password for joining. Without it, --open generates a new one at each
                           start, which only players on other machines need
          --port N         port for both TCP and UDP (default: 7710)
          --rate N         logic frames per second (default: 15). Only for tests: it changes the
                           speed of battles
          --seed N         seed for the battles' random numbers
          --uploads DIR    folder for the replays that clients upload after a desync
                           (default: uploads, in the project's folder)
          --help           show this text

        Commands while the relay is running, one per line:
          loss 5         drop 5 % of all datagrams
          delay 50 100   add 50 ms of latency each way, plus up to 100 ms of jitter
          split          split TCP data into chunks of a few bytes, from now on
          mangle 1       corrupt 1 % of all datagrams and TCP chunks
          cut NAME       break the connection of a player, who then reconnects
          mute NAME 10   block all data to and from a player for ten seconds
          memory         print the number of bytes in use
          quit           stop the relay
        """;

    private const int MaxRoles = 6, LastOneStanding = 2;

    /// <summary>
    /// Null means that the option wasn't given, which keeps an explicit 0 apart from the default:
    /// with two players, "--bots 0" gives no bots, but leaving it out gives four.
    /// </summary>
    private int? _bots, _teams;

    public bool ShowsHelp { get; private set; }
    public int Players { get; private set; } = 2;
    public int Bots => _bots ?? MaxRoles - Players;
    public int Match { get; private set; } = 1;
    /// <summary>
    /// Room.Begin deals players out by index modulo this number, so three players in two teams get
    /// teams 0, 1 and 0. With 0, each player's index is the team.
    /// </summary>
    public int Teams => _teams ?? (Match == LastOneStanding ? 0 : 1);
    public int Wait { get; private set; } = 10;
    public bool IsOpen { get; private set; }
    public string Password { get; private set; } = "";
    public bool IsPasswordGenerated { get; private set; }
    public int Port { get; private set; } = Invitation.DefaultPort;
    public int Rate { get; private set; } = 15;
    /// <summary>
    /// The mask keeps the seed between 0 and 16,777,215, even when TickCount has wrapped to a
    /// negative number. Relay.Run prints the seed, so that it can be passed to --seed again.
    /// </summary>
    public int Seed { get; private set; } = Environment.TickCount & 0xFFFFFF;
    public string Uploads { get; private set; } = "uploads";

    /// <exception cref="ArgumentException">An option is invalid. The message is meant for the user.</exception>
    public static RelayOptions Read(IReadOnlyList<string> arguments)
    {
        var options = new RelayOptions();
        for (int i = 0; i < arguments.Count; i++)
        {
            // Kept in a variable because Value moves i on to the next argument, while error
            // messages must still name the option.
            string option = arguments[i];
            switch (option)
            {
                // Reading continues after this, so an invalid option later on still throws and the
                // help isn't shown.
                case "--help": options.ShowsHelp = true; break;
                case "--players": options.Players = Number(1, MaxRoles); break;
                case "--bots": options._bots = Number(0, MaxRoles - 1); break;
                case "--match": options.Match = Number(1, int.MaxValue); break;
                case "--teams": options._teams = Number(0, MaxRoles); break;
                case "--wait": options.Wait = Number(0, 600); break;
                case "--open": options.IsOpen = true; break;
                case "--password": options.Password = Value(); break;
                case "--port": options.Port = Number(0, 65535); break;
                case "--rate": options.Rate = Number(1, 1000); break;
                case "--seed": options.Seed = Number(0, int.MaxValue); break;
                case "--uploads": options.Uploads = Value(); break;
                default: throw new ArgumentException($"Unknown option \"{option}\". --help lists all options.");
            }

            // Advances the loop's own index, so that the loop doesn't take the value for an
            // option.
            string Value() => ++i < arguments.Count ? arguments[i] : throw new ArgumentException($"{option} needs a value.");

            // NumberStyles.None accepts digits only, so signs and spaces fail like numbers that
            // overflow an int. By the time the message is built, arguments[i] is the rejected
            // value.
            int Number(int min, int max) => int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= min && number <= max
                ? number : throw new ArgumentException($"{option} needs a number from {min} to {max}, not \"{arguments[i]}\".");
        }
        // Checked after the loop because the options can come in any order. Only an explicit
        // --bots can fail here, such as 4 players with 3 bots, since the default fills up to
        // exactly six.
        if (options.Players + options.Bots > MaxRoles) throw new ArgumentException($"A battle has at most {MaxRoles} roles, bots included.");
        // A relay that is open to other machines always needs a password. Otherwise, strangers could take the slots. A stranger with another
        // version of the game could even keep out the host's friends, because the first player determines the version for everyone.
        if (options.IsOpen && options.Password.Length == 0) (options.Password, options.IsPasswordGenerated) = (Invitation.GeneratePassword(), true);
        return options;
    }
}
