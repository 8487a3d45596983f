namespace Whale.Runners.StepJumper;

/// <summary>Counts the coins of a run, which ends when the penguin falls into the water.</summary>
public sealed class YbGameManager : Game
{
    public YbPlayer player;
    public YbPlatformGenerator platformGenerator;
    public CameraFollower cameraController;
    public Node gameOverPanel;
    public Button oneStepButton, twoStepButton;
    public Label scoreText, finalScoreText;

    /// <summary>
    /// The guide hand helps only up to this horizontal position, so that the child learns to judge distances without help.
    /// </summary>
    const float Guided = 18;

    /// <summary>Size of the close-up on the result page, in points. It shows the penguin in the water, between the floes.</summary>
    static readonly Vector2 LastViewSize = new(860, 340);

    public int Score { get; private set; }

    protected override void OnCreate()
    {
        oneStepButton.OnPress(() => player.Jump(1));
        twoStepButton.OnPress(() => player.Jump(2));
    }

    protected override void ResetRound()
    {
        Score = 0;
        AddScore(0);
        platformGenerator.ResetPlatforms();
        player.ResetPosition();
        cameraController.JumpToTarget();
    }

    protected override void Begin() => player.StandOn(platformGenerator.PlatformAt(YbPlayer.startPosition.X)!);

    protected override void OnUpdate()
    {
        var x = player.Node.Position2D.X;
        var isNear = platformGenerator.PlatformAt(x + YbPlatformGenerator.stepDistance) is { };
        if (World.Pointer.WasPressedInWorld) PointAtButtons();
        ShowGuideHand(player.IsMoving || x > Guided ? null : isNear ? oneStepButton : twoStepButton);
    }

    /// <summary>Makes both buttons bounce, as a hint for a child who has tapped somewhere else.</summary>
    void PointAtButtons()
    {
        oneStepButton.PunchScale();
        twoStepButton.PunchScale();
    }

    public void AddScore(int points)
    {
        Score += points;
        scoreText.Text = $"分数: {Score}";
    }

    public void GameOver()
    {
        finalScoreText.Text = $"最终得分: {Score}";
        LoseUnlessRecord(gameOverPanel, victim: player.look, viewSize: LastViewSize);
    }
}
