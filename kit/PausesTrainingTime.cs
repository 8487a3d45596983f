namespace Whale.Kit;

/// <summary>Pauses the daily training time on a page between rounds, after a minute without input.</summary>
public sealed class PausesTrainingTime : Component
{
    /// <summary>Returns whether a page with this component is open while no round is running.</summary>
    public static bool IsSeenIn(World world)
    {
        var isRoundRunning = world.FindAll<Game>().Exists(game => game.IsPlaying);
        return !isRoundRunning && world.Find<PausesTrainingTime>() is not null;
    }
}
