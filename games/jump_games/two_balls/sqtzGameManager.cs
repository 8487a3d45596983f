namespace Whale.Jumps.TwoBalls;

/// <summary>Starts each round, and ends it when a ball touches an obstacle.</summary>
public sealed class sqtzGameManager : Game
{
    /// <summary>Chance of a coin at each of the three positions in and below the gap of an obstacle.</summary>
    public float coinFrequency = 0.35f;

    public Node overPanel;
    public sqtzPlayerController playerController;
    public sqtzObstacleManager obstacleManager;
    public CameraFollower follower;

    protected override SoundClip RoundMusic => Tunes.Jungle;

    static ScoreManager Score => ScoreManager.Instance!;

    protected override void OnCreate() => playerController.PlayerDied.Add(Crash);

    protected override void ResetRound()
    {
        Score.Reset();
        playerController.Prepare();
        obstacleManager.Prepare();
        follower.JumpToTarget();
    }

    protected override void Begin() => playerController.Begin();

    void Crash()
    {
        ShakeScreen();
        WinIfRecordElseLose(overPanel, closeUpOf: playerController);
    }

    /// <summary>Handles going back during a run. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        playerController.isAlive = false;
        End(overPanel, after: 0);
    }
}
