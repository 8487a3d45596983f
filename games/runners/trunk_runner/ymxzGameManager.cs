namespace Whale.Runners.TrunkRunner;

/// <summary>
/// A run along the trunk. From time to time, the runner gets a little faster and the trunk starts to roll in the other direction.
/// </summary>
public sealed class ymxzGameManager : Game
{
    /// <summary>The tree trunk starts to roll in the other direction each time the score grows by this many points.</summary>
    public int changeRotateDirectionScore = 20;

    /// <summary>The runner gets faster each time the score grows by this many points.</summary>
    public int updateValueScore = 30;

    public Node overPanel;

    /// <summary>A node in the middle of the runner's body.</summary>
    public Node bodyCenter;

    public Trunk trunk;
    public Valley valley;

    /// <summary>Moves the runner along the trunk.</summary>
    public ymxzParentPlayerController parentPlayer;

    /// <summary>The runner itself, which turns and falls.</summary>
    public ymxzPlayerController playerController;

    public ymxzCameraController cameraController;

    /// <summary>Button that rolls the tree trunk. The arrow on the button shows the direction.</summary>
    public Button rollButton;

    static ScoreManager ScoreKeeper => ScoreManager.Instance!;

    protected override void OnCreate()
    {
        playerController.PlayerDie.Add(Fall);
        rollButton.OnPress(() => playerController.TryRollTrunk());
    }

    protected override void ResetRound()
    {
        ScoreKeeper.Reset();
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
        Every(1, CountScore);
    }

    protected override void OnUpdate()
    {
        // The hand points at the icon and not at the button, so that a tap anywhere counts as following the hand.
        if (parentPlayer.isBlockedByBranch) ShowGuideHand(rollButton.Icon());
    }

    /// <summary>Adds a point for each second of the run.</summary>
    void CountScore()
    {
        ScoreKeeper.AddScore(1);
        var points = ScoreKeeper.Score;
        if (points % updateValueScore == 0) parentPlayer.SpeedUp();
        if (points % changeRotateDirectionScore == 0) ChangeDirection();
    }

    void ChangeDirection()
    {
        trunk.Direction = -trunk.Direction;
        ShowDirection();
        Sound.Play(Sounds.Go);
    }

    /// <summary>Turns the arrow on the button upside down if the trunk rolls towards the child.</summary>
    void ShowDirection()
    {
        var arrow = rollButton.Node.GetInChildren<Picture>()!;
        arrow.ScaleTo(new Vector3(1, trunk.Direction, 1), 0.3f).Ease(Ease.OutBack);
    }

    /// <summary>Ends the run when the runner falls.</summary>
    void Fall()
    {
        trunk.Collapse();
        WinIfRecordElseLose(overPanel, closeUpOf: bodyCenter);
    }

    /// <summary>Handles going back during a run. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        playerController.isPlayerRunning = false;
        End(overPanel, after: 0);
    }
}
