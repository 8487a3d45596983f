namespace Whale.Kit;

/// <summary>
/// Marks a page on which nothing happens until the player acts, such as each panel. The training time stops there if the player is idle.
/// </summary>
public sealed class PausesTrainingTime : Component
{
    /// <summary>Whether such a page is shown and no round is running. A round may continue beneath a popup.</summary>
    public static bool IsSeenIn(World world) => world.Find<PausesTrainingTime>() is not null && !world.FindAll<Game>().Exists(game => game.IsPlaying);
}
