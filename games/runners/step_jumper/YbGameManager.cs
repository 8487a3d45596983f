namespace Whale.Runners.StepJumper;

/// <summary>Counts the coins of a run, which ends when the penguin falls into the water.</summary>
public sealed class YbGameManager : Game
{
    /// <summary>
    /// The guide hand helps only up to this horizontal position, so that the child learns to judge distances without help.
    /// </summary>
    const float GuideEndX = 18;

    /// <summary>Size of the close-up on the result page, in points. It shows the penguin in the water, between the floes.</summary>
    static readonly Vector2 CloseUpSize = new(860, 340);

    public YbPlayer player;
    public YbPlatformGenerator platformGenerator;
    public CameraFollower cameraController;
    public Node gameOverPanel;
    public Button oneStepButton, twoStepButton;
    public Label scoreText, finalScoreText;

    public int Score { get; private set; }

    protected override void OnCreate()
    {
        oneStepButton.OnPress(() => player.Jump(steps: 1));
        twoStepButton.OnPress(() => player.Jump(steps: 2));
    }

    protected override void ResetRound()
    {
        Score = 0;
        ShowScore();
        platformGenerator.ResetPlatforms();
        player.ResetPosition();
        cameraController.JumpToTarget();
    }

    protected override void Begin()
    {
        var firstPlatform = platformGenerator.PlatformAt(YbPlayer.startPosition.X)!;
        player.StandOn(firstPlatform);
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) BounceButtons();
        var x = player.Node.Position2D.X;
        var needsGuide = !player.IsMoving && x <= GuideEndX;
        if (needsGuide) ShowGuideHand(ButtonToPress(x));
    }

    /// <summary>Makes both buttons bounce, as a hint for a child who has tapped somewhere else.</summary>
    void BounceButtons()
    {
        oneStepButton.PunchScale();
        twoStepButton.PunchScale();
    }

    /// <summary>Returns the button for the distance from a position to the next floe.</summary>
    Button ButtonToPress(float x)
    {
        var isNear = platformGenerator.PlatformAt(x + platformGenerator.stepDistance) != null;
        return isNear ? oneStepButton : twoStepButton;
    }

    public void AddScore(int points)
    {
        Score += points;
        ShowScore();
    }

    void ShowScore() => scoreText.Text = $"分数: {Score}";

    public void GameOver()
    {
        finalScoreText.Text = $"最终得分: {Score}";
        Lose(gameOverPanel, closeUpOf: player.pictureNode, closeUpSize: CloseUpSize);
    }
}
