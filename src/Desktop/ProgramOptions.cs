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
          --state NAME        in this state of its animation
          --time T            so many seconds after that began; with 0,0.2,0.4 side by side
          --picture FILE      saves a picture of the window as PNG, then ends
          --frames N          how many frames to show before that (60)
          --help              shows this text
        """;

    public bool ShowsHelp { get; private set; }
    public bool Develops { get; private set; }
    public string Scene { get; private set; } = "Boot";
    public string? Show { get; private set; }
    public string? State { get; private set; }
    public IReadOnlyList<float> Times { get; private set; } = [];
    public string? Picture { get; private set; }
    public int Frames { get; private set; } = 60;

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
                case "--show": (options.Show, options.Scene) = (Value(), "Show"); break;
                case "--state": options.State = Value(); break;
                case "--time":
                    options.Times = Array.ConvertAll(Value().Split(','), text => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float second) && second is >= 0 and < 1000
                        ? second : throw new ArgumentException($"{option} needs seconds, not \"{text}\"."));
                    break;
                case "--picture": options.Picture = Path.GetFullPath(Value()); break;
                case "--frames":
                    options.Frames = int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out int frames) && frames > 0
                        ? frames : throw new ArgumentException($"{option} needs a number above 0, not \"{arguments[i]}\".");
                    break;
                default: throw new ArgumentException($"There is no option \"{option}\"; --help lists them.");
            }

            string Value() => ++i < arguments.Count ? arguments[i] : throw new ArgumentException($"{option} needs a value after it.");
        }
        return options;
    }
}
