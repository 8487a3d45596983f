namespace Whale.Jumps.WaveHopper;

/// <summary>Leads from the first page through a run to its result.</summary>
public sealed class GameManager : RunManager
{
    public PlayerController playerController;
    public SpawnCubes spawnCubes;
    public Follower cameraFollow;

    protected override void OnStart()
    {
        playerController.PlayerDied = GameOver;
        base.OnStart();
    }

    protected override void OnUpdate()
    {
        if ((startPanel.IsShown && Input.WasPressed(Key.Enter)) || (overPanel.IsShown && Input.WasPressed(Key.R))) StartGame();
    }

    protected override void LayAnew()
    {
        spawnCubes.ResetWaves();
        playerController.ResetPlayer();
        cameraFollow.JumpThere();
    }

    protected override void Begin() => playerController.Begin();
}
