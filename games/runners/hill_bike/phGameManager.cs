namespace Whale.Runners.HillBike;

/// <summary>A ride lasts until the panda falls on his head. The next ride starts at the same position as the first.</summary>
public sealed class phGameManager : Game
{
    public Node gameOverPanel;
    public Label endText, finalScoreText;

    /// <summary>The motor of the bike. Its node is the whole bike.</summary>
    public phWheelsController bike;

    public Rider rider;
    public Tumbler tumbler;
    public phScoreTracker score;
    public phInfinityLevelGenerator generator;
    public phCameraFollow follower;

    SoundSource engineSound = null!;

    /// <summary>Positions and rotations of the bike and its wheels before the first ride.</summary>
    (Body2D Body, Vector3 Position, Quaternion Rotation)[] bikeInitialPose = [];

    protected override void OnCreate()
    {
        engineSound = Node.Add(new SoundSource { Clip = Sounds.Engine, Loops = true, Volume = 0.4f });
        Node[] parts = [bike.Node, bike.backWheel.Node, bike.forwardWheel.Node];
        bikeInitialPose = [.. parts.Select(part => (part.Get<Body2D>()!, part.LocalPosition, part.LocalRotation))];
    }

    /// <summary>Resets the bike and the camera, but keeps the ground that was already generated.</summary>
    protected override void ResetRound()
    {
        SwitchOff();
        foreach (var (body, position, rotation) in bikeInitialPose)
        {
            body.Node.LocalPosition = position;
            body.Node.LocalRotation = rotation;
            body.Velocity = Vector2.Zero;
            body.AngularVelocity = 0;
        }
        tumbler.Node.Hide();
        rider.Node.Show();
        follower.SetTarget(bike.Node);
        score.ResetScore();
        generator.ResetGenerator();
    }

    protected override void Begin()
    {
        bike.IsEnabled = true;
        engineSound.Play();
    }

    protected override void OnUpdate() => engineSound.Pitch = 0.7f + bike.SpeedFraction;

    /// <summary>Ends the ride and shows the distance before the child leaves.</summary>
    protected override void GoBack()
    {
        End(gameOverPanel, after: 0);
        ShowResult("下次接着骑！");
        SwitchOff();
    }

    /// <summary>Ends the ride after a fall, and shows the panda bouncing next to the result page.</summary>
    public void GameOver()
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel, after: 0);
        ShowResult("摔倒啦！");
        SwitchOff();
        rider.Node.Hide();
        tumbler.Fly(bike.Node.Get<Body2D>()!);
        follower.target = tumbler.Node; // not SetTarget, because the camera would jump
    }

    void ShowResult(string title)
    {
        endText.Text = title;
        finalScoreText.Text = $"最终距离: {MathF.Round(score.maxPassedDistance)}";
    }

    /// <summary>Stops the motor and its sound.</summary>
    void SwitchOff()
    {
        bike.IsEnabled = false;
        engineSound.Stop();
    }
}
