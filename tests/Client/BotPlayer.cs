using Game;

namespace Zorva.Tests;

/// <summary>Lets a bot play the local player's role. The role keeps everything that only players have, such as the HUD.</summary>
internal static class BotPlayer
{
    /// <summary>Call this when the battle is built. It works until a second after the start, because bots don't act earlier.</summary>
    public static void TakeOver(Role player)
    {
        player.config.aiType = AIType.Attack;
        player.AddTag(TagType.AI);
        player.model.AttrAngleResetCounterThreshold = 15;
        player.model.ai = new(player.model);
        player.model.ai.Init();
    }
}
