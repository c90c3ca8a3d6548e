using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

// Finds the battles that players can start from the main menu, whatever its pages and entries are.
internal sealed partial class GameRun
{
    /// <summary>
    /// Tries all buttons of the main menu and of the pages that they open. Pauses after each button that starts a battle, and returns it
    /// together with the buttons that led to it.
    /// </summary>
    public IEnumerable<(string Name, Vector2 Place)[]> BattlesInMenu()
    {
        // Scripts can't start a battle in any other way.
        Run("local Battle = require 'Battle' local start = Battle.start Battle.start = function(order) started = true start(order) end");
        HashSet<string> known = [];
        Queue<string[]> untried = new([[]]);
        while (untried.TryDequeue(out string[]? names))
        {
            Leave();
            Settle();
            Run("started = false");
            (string, Vector2)[] path = [.. names.Select(ClickEntry)];
            if (Get("started") is true) yield return path;
            else if (!GameLogic.s_replayEnable || !Shows("BattlePanel"))
            {
                foreach (string name in Buttons().Select(static button => button.Owner.Name).Where(known.Add).ToList()) untried.Enqueue([.. names, name]);
            }
        }
    }

    private (string, Vector2) ClickEntry(string name)
    {
        // The name may have changed with an earlier click, if it is a text such as "Role: Mage".
        if (Buttons().FirstOrDefault(button => button.Owner.Name == name) is not { } button) return (name, default);
        Vector3 place = button.Transform.Position;
        button.Clicked.Raise(button.Owner);
        Settle();
        return (name, new(place.X, place.Y));
    }

    private static IEnumerable<Button> Buttons() => Scene.Find("UIRoot")!.Below<Button>();

    /// <summary>Waits until animated buttons have stopped, and until a battle has been loaded.</summary>
    private void Settle()
    {
        Frames(60);
        Until(() => !Loop.IsLoading && !Shows("Loading"));
    }
}
