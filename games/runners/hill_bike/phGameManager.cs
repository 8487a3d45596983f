namespace Whale.Runners.HillBike;

/// <summary>A ride lasts until the panda falls on his head. The next ride starts at the same position as the first.</summary>
public sealed class phGameManager : Game
{
    public Node gameOverPanel;
    public Label endText, finalScoreText;

    public phWheelsController motor;
    public Rider rider;

    /// <summary>The panda after a fall. He is hidden while the <see cref="rider"/> sits on the bike.</summary>
    public FallenPanda fallenPanda;

    public phScoreTracker score;
    public phInfinityLevelGenerator generator;
    public phCameraFollow follower;

    SoundSource engineSound = null!;

    /// <summary>Positions and rotations of the bike and its wheels before the first ride.</summary>
    (Body2D Body, Vector3 Position, Quaternion Rotation)[] bikeInitialPose = [];

    /// <summary>The whole bike. The motor is one of its components.</summary>
    Node Bike => motor.Node;

    protected override void OnCreate()
    {
        engineSound = Node.Add(new SoundSource { Clip = Sounds.Engine, Loops = true, Volume = 0.4f });
        Node[] parts = [Bike, motor.backWheel.Node, motor.forwardWheel.Node];
        bikeInitialPose = [.. parts.Select(part => (part.Get<Body2D>()!, part.LocalPosition, part.LocalRotation))];
    }

    /// <summary>Resets the bike and the camera, but keeps the ground that was already generated.</summary>
    protected override void ResetRound()
    {
        StopMotor();
        foreach (var (body, position, rotation) in bikeInitialPose)
        {
            body.Node.LocalPosition = position;
            body.Node.LocalRotation = rotation;
            body.Velocity = Vector2.Zero;
            body.AngularVelocity = 0;
        }
        fallenPanda.Node.Hide();
        rider.Node.Show();
        follower.SetTarget(Bike);
        score.ResetScore();
        generator.ResetGenerator();
    }

    protected override void Begin()
    {
        motor.IsEnabled = true;
        score.IsEnabled = true;
        engineSound.Play();
    }

    protected override void OnUpdate() => engineSound.Pitch = 0.7f + motor.SpeedFraction;

    /// <summary>Handles going back during a ride. Opens the result page, from which going back leads to the first page.</summary>
    protected override void GoBack()
    {
        End(gameOverPanel, after: 0);
        ShowResult("下次接着骑！");
        StopMotor();
    }

    /// <summary>Ends the ride after a fall. The panda is still bouncing when the result page opens next to him.</summary>
    public void GameOver()
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel);
        ShowResult("摔倒啦！");
        StopMotor();
        score.IsEnabled = false; // The bike may still roll on.
        rider.Node.Hide();
        fallenPanda.Fly(Bike.Get<Body2D>()!);
        follower.target = fallenPanda.Node; // not SetTarget, because the camera would jump
    }

    void ShowResult(string title)
    {
        endText.Text = title;
        finalScoreText.Text = $"最终距离: {MathF.Round(score.maxPassedDistance)}";
    }

    void StopMotor()
    {
        motor.IsEnabled = false;
        engineSound.Stop();
    }
}
