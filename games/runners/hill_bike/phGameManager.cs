namespace Whale.Runners.HillBike;

/// <summary>Leads from the start panel to the ride, the fall and the next try.</summary>
public sealed class phGameManager : Component
{
    public Node? startPanel, gameplayPanel, gameOverPanel;
    public Button? startButton, restartButton, gameplayRestartButton;
    public Label? finalScoreText;
    public SoundClip? bikeEngineSound, gameOverSound;

    public required phWheelsController bike;
    public required Rider rider;
    public required Tumbler tumbler;
    public required phScoreTracker score;
    public required phInfinityLevelGenerator generator;
    public required phCameraFollow follower;

    SoundSource audioSource = null!;
    (Body2D Body, Vector3 Place, Quaternion Turn)[] bikeInitialPose = [];
    bool isGameActive;

    protected override void OnStart()
    {
        audioSource = Node.Add(new SoundSource { Clip = bikeEngineSound, Loops = true, Volume = 0.4f });
        startButton.OnClick(ResetGame);
        restartButton.OnClick(ResetGame);
        gameplayRestartButton.OnClick(ResetGame);
        bikeInitialPose = [.. new[] { bike.Node, bike.backWheel.Node, bike.forwardWheel.Node }
            .Select(node => (node.Get<Body2D>()!, node.LocalPosition, node.LocalRotation))];
        ShowStartPanel();
    }

    protected override void OnUpdate() => audioSource.Pitch = 0.7f + bike.SpeedShare;

    public void ResetGame()
    {
        ResetBike();
        (isGameActive, bike.IsEnabled) = (true, true);
        gameplayPanel.Open(back: GameOver);
        audioSource.Play();
    }

    public void GameOver()
    {
        if (!isGameActive) return;
        score.ForceUpdateScore();
        finalScoreText.SetText($"最终距离: {MathF.Round(score.maxPassedDistance)}");
        gameOverPanel.Open(back: ShowStartPanel);
        Stop();
        Sound.Play(gameOverSound);
        rider.Node.Hide();
        tumbler.Fly(bike.Node.Get<Body2D>()!);
        follower.target = tumbler.Node;
    }

    void ShowStartPanel()
    {
        Stop();
        ResetBike();
        startPanel.Open();
    }

    void Stop()
    {
        (isGameActive, bike.IsEnabled) = (false, false);
        audioSource.Stop();
    }

    /// <summary>Back to where the first ride began. The ground that was built stays.</summary>
    void ResetBike()
    {
        foreach (var (body, place, turn) in bikeInitialPose)
        {
            (body.Node.LocalPosition, body.Node.LocalRotation) = (place, turn);
            (body.Velocity, body.Spin) = (Vector2.Zero, 0);
        }
        tumbler.Node.Hide();
        rider.Node.Show();
        follower.SetTarget(bike.Node);
        score.ResetScore();
        generator.ResetGenerator();
    }
}
