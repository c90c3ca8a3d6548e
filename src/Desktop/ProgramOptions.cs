/*
 * Turns the command line into an object that the rest of the program only reads. Read goes through
 * the arguments once with a single index, which its local functions Value and Number advance when
 * an option has a value. Anything invalid ends in an ArgumentException, whose message Main prints
 * before it returns exit code 2. When options set the same property, the last one wins.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;

namespace Zorva.Desktop;

/// <summary>Command-line options of the game.</summary>
internal sealed record ProgramOptions
{
    /// <summary>
    /// Repeats the defaults of the properties below and the options of the switch in Read, so these
    /// have to be changed together.
    /// </summary>
    public const string Help = """
        ./play [options]
          --as NAME             player name; each name has its own settings and replays
          --server HOST[:PORT]  relay for "Play together" (default: this machine, port 7710)
          --password WORD       password of that relay
          --join [tcp|udp]      join the relay's lobby directly, optionally using only TCP or UDP for the battle
          --develop             load scripts and content from the source folder, to see changes without a build

          --show NAME           display only a model such as "Prefab/Character/Blade", or a map such as "Map1"
          --variant N           map variant to display (default: 1)
          --state NAME          animation state to display
          --time T              pause the animation after T seconds; "0,0.2,0.4" displays several moments side by side
          --scene NAME          scene to start with (default: Boot)
          --picture FILE        save a screenshot as PNG, then exit
          --frames N            number of frames to render before the screenshot (default: 60)

          --headless            with --join: play without a window, then print the last logic frame, its state hash and the winner
          --wander SEED         let a script play, using this seed for its random numbers
          --help                show this text
        """;

    public bool ShowsHelp { get; private set; }
    /// <summary>
    /// Set by --develop and also by --show.
    /// </summary>
    public bool Develops { get; private set; }
    public string Scene { get; private set; } = "Boot";
    public string? Show { get; private set; }
    public int Variant { get; private set; } = 1;
    public string? State { get; private set; }
    /// <summary>
    /// Empty without --time. Showcase then displays a single, animated copy.
    /// </summary>
    public IReadOnlyList<float> Times { get; private set; } = [];
    public string? Picture { get; private set; }
    public int Frames { get; private set; } = 60;
    public string? Name { get; private set; }
    public string? Server { get; private set; }
    public string Password { get; private set; } = "";
    /// <summary>
    /// Null without --join, otherwise "tcp", "udp" or "any".
    /// </summary>
    public string? Join { get; private set; }
    public bool IsHeadless { get; private set; }
    /// <summary>
    /// Stays 0 without --wander. A seed can't be 0, because Number rejects it.
    /// </summary>
    public int Wander { get; private set; }

    /// <exception cref="ArgumentException">An option is invalid. The message is meant for the user.</exception>
    public static ProgramOptions Read(IReadOnlyList<string> arguments)
    {
        var options = new ProgramOptions();
        for (int i = 0; i < arguments.Count; i++)
        {
            string option = arguments[i];
            switch (option)
            {
                case "--help": options.ShowsHelp = true; break;
                case "--develop": options.Develops = true; break;
                // Shares its property with --show, so "--show Map1 --scene Boot" starts Boot, and
                // the reverse order starts Show.
                case "--scene": options.Scene = Value(); break;
                // --show implies --develop, because only the project folder contains everything that can be displayed.
                case "--show": (options.Show, options.Scene, options.Develops) = (Value(), "Show", true); break;
                case "--variant": options.Variant = Number(); break;
                case "--state": options.State = Value(); break;
                case "--time":
                    // "0,0.2,0.4" gives three times. An empty part, as in "0,", can't be parsed
                    // and is rejected, and NaN fails the range check.
                    options.Times = Array.ConvertAll(Value().Split(','), text => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float second) && second is >= 0 and < 1000
                        ? second : throw new ArgumentException($"{option} needs seconds, not \"{text}\"."));
                    break;
                // Resolve the path now, because Play changes the current directory with --develop,
                // and a relative path would then lead elsewhere.
                case "--picture": options.Picture = Path.GetFullPath(Value()); break;
                case "--frames": options.Frames = Number(); break;
                case "--as":
                    options.Name = Value();
                    // The name becomes part of a folder path. Names made only of dots and spaces,
                    // such as "..", are rejected because they could refer to another folder.
                    if (options.Name.Length > 20 || options.Name.Trim('.', ' ').Length == 0 || options.Name.IndexOfAny(Path.GetInvalidFileNameChars()) >= 0)
                        throw new ArgumentException($"{option} needs a name of up to 20 characters that is also a valid folder name, not \"{options.Name}\".");
                    break;
                case "--server": options.Server = Value(); break;
                case "--password": options.Password = Value(); break;
                case "--join":
                    // The protocol is optional, so look ahead and consume the next argument only
                    // if it is one. In "--join --wander 5", Join becomes "any" and --wander is
                    // read as the next option.
                    options.Join = i + 1 < arguments.Count && arguments[i + 1] is "tcp" or "udp" ? arguments[++i] : "any";
                    break;
                case "--headless": options.IsHeadless = true; break;
                case "--wander": options.Wander = Number(); break;
                default: throw new ArgumentException($"Unknown option \"{option}\". --help lists all options.");
            }

            // NumberStyles.None admits digits only, so signs and spaces are rejected, as are
            // numbers too large for an int. Value has already advanced i, so arguments[i] in the
            // message is the rejected text.
            int Number() => int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number > 0
                ? number : throw new ArgumentException($"{option} needs a number above 0, not \"{arguments[i]}\".");

            // Moves i onto the value, so that the loop continues behind it. The value may look
            // like an option: "--scene --help" selects a scene named "--help".
            string Value() => ++i < arguments.Count ? arguments[i] : throw new ArgumentException($"{option} needs a value.");
        }
        // Checked after the loop, so that --headless may come before --join.
        if (options.IsHeadless && options.Join == null) throw new ArgumentException("--headless only works together with --join, because there is no menu to start a battle from.");
        return options;
    }
}
