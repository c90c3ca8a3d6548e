using System;
using System.Collections.Generic;
using System.Globalization;

namespace Zorva.Relay;

/// <summary>What the relay was told on its command line.</summary>
internal sealed record RelayOptions
{
    public const string Help = """
        ./relay [options]
          --players N    the battle begins when so many have come (2)
          --bots N       who fight too (as many as there is room for: six in all, or fewer where the
                         match's "team_sizes" say so)
          --match ID     what is played: 1 stars, 2 the last one standing (1)
          --teams N      how many sides the players form, which bots fill up (1: all are on one);
                         where the last one standing wins, each fights for himself (0)
          --wait N       seconds for choosing a role, once all have come (10)
          --open         lets other machines in, else only this one. For friends elsewhere your router
                         must pass the port on to this machine, for TCP and UDP
          --password W   what friends have to say to get in. Without it --open makes up a word, which
                         players on this machine needn't say
          --port N       for everything, over TCP and UDP (7710)
          --rate N       frames a second (15); tests play faster
          --seed N       of its random draws and of the battles
          --uploads DIR  where replays of battles go on which clients disagreed (uploads)
          --help         shows this text

        While it runs it takes these commands, a line each:
          loss 5         loses 5 of 100 datagrams
          delay 50 100   holds everything back for 50 ms and up to 100 more
          split          sends and takes TCP in pieces of a few bytes, from now on
          mangle 1       changes 1 of 100 pieces and datagrams
          cut NAME       ends a player's connections
          mute NAME 10   lets nothing through to and from a player for ten seconds
          memory         tells how many bytes it holds
          quit           ends it
        """;

    private const int MostRoles = 6, LastOneStanding = 2;

    private int? _bots, _teams;

    public bool ShowsHelp { get; private set; }
    public int Players { get; private set; } = 2;
    public int Bots => _bots ?? MostRoles - Players;
    public int Match { get; private set; } = 1;
    public int Teams => _teams ?? (Match == LastOneStanding ? 0 : 1);
    public int Wait { get; private set; } = 10;
    public bool IsOpen { get; private set; }
    public string Password { get; private set; } = "";
    public bool IsPasswordMadeUp { get; private set; }
    public int Port { get; private set; } = Invitation.UsualPort;
    public int Rate { get; private set; } = 15;
    public int Seed { get; private set; } = Environment.TickCount & 0xFFFFFF;
    public string Uploads { get; private set; } = "uploads";

    /// <summary>Throws with words for the reader when an option is wrong.</summary>
    public static RelayOptions Read(IReadOnlyList<string> arguments)
    {
        var options = new RelayOptions();
        for (int i = 0; i < arguments.Count; i++)
        {
            string option = arguments[i];
            switch (option)
            {
                case "--help": options.ShowsHelp = true; break;
                case "--players": options.Players = Number(1, MostRoles); break;
                case "--bots": options._bots = Number(0, MostRoles - 1); break;
                case "--match": options.Match = Number(1, int.MaxValue); break;
                case "--teams": options._teams = Number(0, MostRoles); break;
                case "--wait": options.Wait = Number(0, 600); break;
                case "--open": options.IsOpen = true; break;
                case "--password": options.Password = Value(); break;
                case "--port": options.Port = Number(0, 65535); break;
                case "--rate": options.Rate = Number(1, 1000); break;
                case "--seed": options.Seed = Number(0, int.MaxValue); break;
                case "--uploads": options.Uploads = Value(); break;
                default: throw new ArgumentException($"There is no option \"{option}\"; --help lists them.");
            }

            string Value() => ++i < arguments.Count ? arguments[i] : throw new ArgumentException($"{option} needs a value after it.");

            int Number(int least, int most) => int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number >= least && number <= most
                ? number : throw new ArgumentException($"{option} needs a number from {least} to {most}, not \"{arguments[i]}\".");
        }
        if (options.Players + options.Bots > MostRoles) throw new ArgumentException($"A battle has at most {MostRoles} roles, bots included.");
        // Any stranger could else take places, or come with another game and so keep out all who have the friends' one.
        if (options.IsOpen && options.Password.Length == 0) (options.Password, options.IsPasswordMadeUp) = (Invitation.MakeUpPassword(), true);
        return options;
    }
}
