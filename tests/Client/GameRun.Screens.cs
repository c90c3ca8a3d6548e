using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Zorva.Engine;

namespace Zorva.Tests;

// Finds parts of screens by the names that the scripts give them. So tests don't depend on the layout and the texts.
internal sealed partial class GameRun
{
    private static readonly Lazy<string> s_scripts = new(static () =>
        string.Concat(Directory.EnumerateFiles(Folders.ApplicationData + "/Zorva/LuaScript", "*.lua", SearchOption.AllDirectories).Select(File.ReadAllText)));

    /// <summary>The message in the main menu that says why a battle didn't start or was left, or null.</summary>
    public static string? Reason => Find("MainMenu")?.FindDeep("reason", includeInactive: true)?.Get<Label>()?.Text;

    /// <summary>Whether the results screen has reached its last step, with the statistics and the buttons.</summary>
    public static bool ShowsFinalResults => Find("Results")?.Below<Button>().Any() == true;

    public static bool Shows(string screen) => Find(screen).Exists();

    /// <summary>Whether a screen is open and this part of it is visible.</summary>
    public static bool Shows(string screen, string part) => Part(screen, part) is { ActiveInTree: true };

    /// <summary>Returns a part of a screen, visible or not, or null if the screen isn't open.</summary>
    public static SceneObject? Part(string screen, string name) => Find(screen) is not { } open ? null
        : open.FindDeep(name, includeInactive: true) ?? throw new InvalidOperationException($"The screen \"{screen}\" has no part with the name \"{name}\".");

    /// <summary>Returns a screen, or null if it isn't open. Fails if it has another name now, since tests would wait for it in vain.</summary>
    private static SceneObject? Find(string screen)
    {
        SceneObject? open = Scene.Find("UIRoot/" + screen);
        if (open == null && !s_scripts.Value.Contains($"\"{screen}\"")) throw new InvalidOperationException($"No script opens a screen with the name \"{screen}\".");
        return open;
    }

    public static string? Text(string screen, string label) => Part(screen, label)?.Get<Label>()?.Text;

    /// <summary>Returns the visible texts of all screens.</summary>
    public static IEnumerable<string> Texts() => Scene.Find("UIRoot")!.Below<Label>().Select(static label => label.Text);

    /// <summary>Waits until a button is enabled, then clicks it.</summary>
    public void Click(string screen, string button)
    {
        Until(() => Part(screen, button)?.Get<Button>() is { Enabled: true }, $"the button \"{button}\" of the screen \"{screen}\" is enabled");
        Click(Part(screen, button)!.Transform.Position);
    }

    /// <param name="place">A position in the layout of the UI.</param>
    public void Click(Vector3 place)
    {
        foreach (RawInputKind kind in (RawInputKind[])[RawInputKind.Press, RawInputKind.Release])
        {
            Backend.Input.Add(new RawInput(kind, 0, DesignSpace.ToWindow(new(place.X, place.Y))));
            Frames(1);
        }
    }
}
