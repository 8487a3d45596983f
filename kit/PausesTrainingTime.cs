namespace Whale.Kit;

/// <summary>Stops the daily training time while the player is idle on a page.</summary>
public sealed class PausesTrainingTime : Component
{
    /// <summary>Whether a page waits for the player outside of a round.</summary>
    public static bool IsSeenIn(World world) => world.Find<PausesTrainingTime>() is not null && !world.FindAll<Game>().Exists(game => game.IsPlaying);
}
