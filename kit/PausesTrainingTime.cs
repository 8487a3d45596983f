namespace Whale.Kit;

/// <summary>On a page where nothing goes on until the player does something, such as each card. The time of who leaves it alone stands still.</summary>
public sealed class PausesTrainingTime : Component
{
    /// <summary>Whether the game stands on such a page. Beneath a card a round may go on.</summary>
    public static bool IsSeenIn(World world) => world.Find<PausesTrainingTime>() is not null && !world.FindAll<Game>().Exists(game => game.IsPlaying);
}
