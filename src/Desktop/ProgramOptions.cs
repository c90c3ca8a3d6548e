using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;

namespace Zorva.Desktop;

/// <summary>What the program was told on its command line.</summary>
internal sealed record ProgramOptions
{
    public const string Help = """
        ./play [options]
          --scene NAME        begins with another scene than "Boot"
          --develop           reads scripts and content from the project's folder, so that a change shows at the next start
          --show TEMPLATE     shows only this: "Prefab/Character/Blade", or a map, "Map1"
          --variant N         of the map (1)
          --state NAME        in this state of its animation
          --time T            so many seconds after that began; with 0,0.2,0.4 side by side
          --picture FILE      saves a picture of the window as PNG, then ends
          --frames N          how many frames to show before that (60)
          --as NAME           the player's name, and a data folder of his own
          --server ADDRESS    of the relay that "Play together" joins (this machine)
          --password WORD     that this relay asks for
          --join              goes straight into its room; with tcp or udp behind it the battle may use only that
          --headless          with --join: runs without a window, and ends after the battle with its last frame, hash and winner
          --wander SEED       a script plays, with random numbers that begin with this one
          --help              shows this text
        """;

    public bool ShowsHelp { get; private set; }
    public bool Develops { get; private set; }
    public string Scene { get; private set; } = "Boot";
    public string? Show { get; private set; }
    public int Variant { get; private set; } = 1;
    public string? State { get; private set; }
    public IReadOnlyList<float> Times { get; private set; } = [];
    public string? Picture { get; private set; }
    public int Frames { get; private set; } = 60;
    public string? Name { get; private set; }
    public string? Server { get; private set; }
    public string Password { get; private set; } = "";
    public string? Join { get; private set; }
    public bool IsHeadless { get; private set; }
    public int Wander { get; private set; }

    /// <summary>Throws with words for the player when an option is wrong.</summary>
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
                case "--scene": options.Scene = Value(); break;
                // A player's program doesn't bring along everything that can be shown.
                case "--show": (options.Show, options.Scene, options.Develops) = (Value(), "Show", true); break;
                case "--variant": options.Variant = Number(); break;
                case "--state": options.State = Value(); break;
                case "--time":
                    options.Times = Array.ConvertAll(Value().Split(','), text => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float second) && second is >= 0 and < 1000
                        ? second : throw new ArgumentException($"{option} needs seconds, not \"{text}\"."));
                    break;
                case "--picture": options.Picture = Path.GetFullPath(Value()); break;
                case "--frames": options.Frames = Number(); break;
                case "--as":
                    options.Name = Value();
                    if (options.Name.Length > 20 || options.Name.Trim('.', ' ').Length == 0 || options.Name.IndexOfAny(Path.GetInvalidFileNameChars()) >= 0)
                        throw new ArgumentException($"{option} needs a name of up to 20 letters that a folder can have, not \"{options.Name}\".");
                    break;
                case "--server": options.Server = Value(); break;
                case "--password": options.Password = Value(); break;
                case "--join":
                    options.Join = i + 1 < arguments.Count && arguments[i + 1] is "tcp" or "udp" ? arguments[++i] : "any";
                    break;
                case "--headless": options.IsHeadless = true; break;
                case "--wander": options.Wander = Number(); break;
                default: throw new ArgumentException($"There is no option \"{option}\"; --help lists them.");
            }

            int Number() => int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number > 0
                ? number : throw new ArgumentException($"{option} needs a number above 0, not \"{arguments[i]}\".");

            string Value() => ++i < arguments.Count ? arguments[i] : throw new ArgumentException($"{option} needs a value after it.");
        }
        if (options.IsHeadless && options.Join == null) throw new ArgumentException("--headless shows no menu to choose a battle from: add --join tcp, which goes straight into a relay's room.");
        return options;
    }
}
