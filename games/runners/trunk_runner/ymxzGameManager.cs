namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A run along the trunk. From time to time, the runner gets a little faster and the trunk starts to roll in the other direction.
/// </summary>
public sealed class ymxzGameManager : Game
{
    /// <summary>Number of points after which the trunk rolls in the other direction.</summary>
    const int changeRotateDirectionScore = 20;

    /// <summary>Number of points after which the runner gets faster.</summary>
    const int updateValueScore = 30;

    public Node overPanel;

    /// <summary>The middle of the runner, whose own node is at its feet.</summary>
    public Node middle;

    public Trunk trunk;
    public Valley valley;
    public ymxzParentPlayerController parentPlayer;
    public ymxzPlayerController playerController;
    public ymxzCameraController cameraController;

    /// <summary>Rolls the trunk, as a tap anywhere does, and shows the direction.</summary>
    public Button rollButton;

    static ScoreManager Score => ScoreManager.Instance!;

    protected override void OnCreate()
    {
        playerController.PlayerDie.Add(Fall);
        rollButton.OnPress(() => playerController.Roll());
    }

    protected override void ResetRound()
    {
        Score.Reset();
        valley.Season = Random.Pick(Season.All);
        trunk.Lay();
        parentPlayer.ResetPlayer();
        playerController.ResetPlayer();
        cameraController.ResetCamera();
        ShowDirection();
    }

    protected override void Begin()
    {
        playerController.isPlayerRunning = true;
        Every(1, CountScore, first: 1);
    }

    void CountScore()
    {
        Score.AddScore(1);
        if (Score.Score % updateValueScore == 0) parentPlayer.SpeedUp();
        if (Score.Score % changeRotateDirectionScore != 0) return;
        trunk.Direction = -trunk.Direction;
        ShowDirection();
        Sound.Play(Sounds.Go);
    }

    void ShowDirection() => rollButton.Node.GetInChildren<Picture>()!.ScaleTo(new Vector3(1, trunk.Direction, 1), 0.3f).Ease(Ease.OutBack);

    void Fall()
    {
        trunk.Collapse();
        LoseUnlessRecord(overPanel, victim: middle);
    }
}
