using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class TogetherTests
{
    [Fact]
    public void After_a_battle_with_friends_Again_leads_into_the_next()
    {
        using RelayRun relay = new("--players 1 --rate 100");
        using GameRun game = new();
        string server = StartOptions.server;
        StartOptions.server = $"127.0.0.1:{relay.Port}";
        game.Run("require('UI.MainMenu').close() require('Together').open('tcp')");
        game.Until(() => GameLogic.s_logicFrame > 0);
        game.Run("require('Signals').send('QuitFight', {})");
        game.Until(() => Scene.FindAny("Again").Exists());
        game.Run("local button = Zorva.Engine.Scene.FindAny('Again'):Get(Zorva.Engine.Button) button.Clicked:Raise(button.Owner)");
        relay.Line("the battle ends");
        game.Until(() => !Scene.FindAny("Again").Exists() && GameLogic.s_logicFrame > 0);
        game.Run("require('Play').leave()");
        StartOptions.server = server;
    }
}
