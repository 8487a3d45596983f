namespace Whale.Jumps.WaveHopper;

/// <summary>Starts each round, and ends it when the animal falls.</summary>
public sealed class GameManager : Game
{
    /// <summary>Whether each row has at most one hole. Otherwise, some rows have two.</summary>
    public bool isBeingReduced;

    /// <summary>Chance that a cube carries a cactus.</summary>
    public float treeFrequency = 0.1f;

    /// <summary>Chance that a cube carries a spring.</summary>
    public float springFrequency = 0.1f;

    /// <summary>Chance that a cube carries a star, which refills all holes.</summary>
    public float refillCubeFrequency = 0.02f;

    /// <summary>Factor for the speed of everything in this game.</summary>
    public float gameSpeed = 1;

    public Node overPanel;
    public PlayerController playerController;

    /// <summary>The staircase. Each of its rows of cubes is called a wave.</summary>
    public SpawnCubes spawnCubes;

    public CameraFollower cameraFollow;

    static ScoreManager Score => ScoreManager.Instance!;

    protected override void OnCreate()
    {
        playerController.PlayerDied = EndRound;
        Time.Scale = gameSpeed;
    }

    protected override void ResetRound()
    {
        Score.Reset();
        spawnCubes.ResetWaves();
        playerController.ResetPlayer();
        cameraFollow.JumpToTarget();
    }

    protected override void Begin() => playerController.Begin();

    void EndRound() => WinIfRecordElseLose(overPanel, closeUpOf: playerController);

    /// <summary>Handles going back during a run. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        playerController.Stop();
        End(overPanel, after: 0);
    }
}
