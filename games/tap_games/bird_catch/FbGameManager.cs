namespace Whale.TapGames.BirdCatch;

/// <summary>Counts the caught birds. When all birds have been caught, new birds appear after a short break.</summary>
public sealed class FbGameManager : Component
{
    /// <summary>Seconds of celebration after all birds have been caught.</summary>
    const float Pause = 1.8f;

    /// <summary>Seconds that the plane takes to return to the middle of the screen.</summary>
    const float ReturnSeconds = 1.2f;

    /// <summary>The guide hand shows the joystick if the child hasn't used it or caught a bird for this many seconds.</summary>
    const float SecondsToGuideHand = 10;

    /// <summary>Area in which birds appear.</summary>
    static readonly Rect SpawnArea = new(new(-4.8f, -2.2f), new(4.8f, 1.5f));

    /// <summary>Number of birds in each round.</summary>
    public int birdCount = 6;

    public Template plane;
    public Template[] birds = [];
    public Joystick joystick;
    public Label scoreText;

    /// <summary>The plane that the player steers. <see cref="plane"/> is its template.</summary>
    FbPlayerController player = null!;

    int score;

    /// <summary>When the child last used the joystick or caught a bird.</summary>
    double lastSuccessTime;

    protected override void OnStart()
    {
        lastSuccessTime = Time.Now;
        player = plane.Instantiate(Node).Get<FbPlayerController>()!;
        player.joystick = joystick;
        BeginRound();
    }

    protected override void OnUpdate()
    {
        if (joystick.Direction != default) lastSuccessTime = Time.Now;
        // Taps in the sky don't hide the hand, because they hardly move the plane.
        if (Time.Now - lastSuccessTime > SecondsToGuideHand) joystick.ShowGuideHand(drag: new(90, 0));
    }

    protected override bool OnBack()
    {
        World.Load("FbMainMenu");
        return true;
    }

    void BeginRound()
    {
        SetScore(0);
        player.IsEnabled = true;

        // The position closest to the middle stays free, because the plane is there.
        var positions = Random.Scatter(birdCount + 1, SpawnArea, gap: 2);
        var birdPositions = positions.OrderBy(position => position.Length()).Skip(1);
        foreach (var position in birdPositions)
        {
            var bird = Random.Pick(birds).Instantiate(Node, new(position, 0));
            bird.Get<FbBirdBehavior>()!.Begin(player);
        }
    }

    public void CatchBird(FbBirdBehavior bird)
    {
        lastSuccessTime = Time.Now;
        SetScore(score + 1);
        scoreText.PunchScale();
        bird.ShowFloatingText("+1");
        bird.ShowBurst();
        Sound.Play(Sounds.Bird);
        Sound.Play(Sounds.Combo(score));
        bird.Node.Destroy();
        if (score == birdCount) GameOver();
    }

    /// <summary>Celebrates that the child has caught all birds, and starts the next round. Nobody can lose this game.</summary>
    void GameOver()
    {
        Sound.Play(Sounds.Win);
        Celebrate();
        After(Pause, FlyBack);
    }

    void FlyBack()
    {
        player.IsEnabled = false; // The child can't steer meanwhile.
        player.MoveToLocal(Vector2.Zero, ReturnSeconds).Then(BeginRound);
    }

    void SetScore(int newScore)
    {
        score = newScore;
        scoreText.Text = $"得分: {score}";
    }
}
