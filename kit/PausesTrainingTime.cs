namespace Whale.Kit;

/// <summary>
/// Marks a page that waits for the player, as every <see cref="Widgets.Panel"/> does. While the player is idle there, the daily training
/// time doesn't advance.
/// </summary>
public sealed class PausesTrainingTime : Component
{
    /// <summary>Whether a page with this component is visible, and no round is running beneath it.</summary>
    public static bool IsSeenIn(World world) => world.Find<PausesTrainingTime>() is not null && !world.FindAll<Game>().Exists(game => game.IsPlaying);
}
