namespace Whale.Jumps.TwoBalls;

/// <summary>Leads through a run, which lasts until a ball touches an obstacle.</summary>
public sealed class sqtzGameManager : RunManager
{
    public sqtzPlayerController playerController;
    public sqtzObstacleManager obstacleManager;
    public Follower follower;
    public Node characterPage;

    protected override void OnStart()
    {
        playerController.PlayerDied.Add(Crash);
        base.OnStart();
    }

    protected override void LayAnew()
    {
        playerController.Prepare();
        obstacleManager.Prepare();
        follower.JumpThere();
    }

    protected override void Begin() => playerController.Begin();

    void Crash()
    {
        ShakeScreen();
        GameOver();
    }
}
