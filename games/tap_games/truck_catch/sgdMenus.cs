namespace Whale.TapGames.TruckCatch;

/// <summary>Runs the rounds of the game, in spite of the name of the class. A round ends when all balls are lost.</summary>
public sealed class sgdMenus : Game
{
    /// <summary>Seconds until a caught ball falls back onto the pile.</summary>
    const float SecondsUntilReturn = 1;

    /// <summary>Number of balls in each row of the pile at the start of a round.</summary>
    const int BallsPerRow = 13;

    /// <summary>Distance between neighbouring balls in a row, and between neighbouring rows, at the start of a round.</summary>
    const float BallDistance = 0.6f;

    const float LowestRowY = 4.4f;

    /// <summary>Number of balls at the start of a round. The funnel has room for 200.</summary>
    public int ballCount = 100;

    public Node gameOverUI;

    /// <summary>Labels. The numbers that they show are in <see cref="Vars"/>.</summary>
    public Label numberOfBalls, totalScore, currentLevel, multiplierText, finalScore;

    /// <summary>Shows the progress towards the next combo multiplier.</summary>
    public Bar comboSlider;

    public sgdGateControl gate;
    public sgdTruckMovement traffic;
    public sgdBottomBoundaryCollider bottom;

    /// <summary>Template of all balls.</summary>
    public Template ball;

    /// <summary>Parent of all balls in the pile.</summary>
    public Node balls;

    readonly SoundSource catchSound = new() { Clip = Sounds.Coin, Volume = 0.5f };

    /// <summary>Counters of the current round.</summary>
    public sgdVars Vars { get; private set; } = null!;

    protected override void OnCreate()
    {
        Node.Add(catchSound);
        bottom.Lost.Add(LoseBall);
        foreach (var truck in traffic.trucks) truck.Caught.Add(caughtBall => Catch(truck, caughtBall));
    }

    protected override void ResetRound()
    {
        gate.IsEnabled = false;
        foreach (var oldBall in balls.Children) oldBall.Destroy();
        Vars = new(ballCount);
        traffic.LineUp();
        ShowCounts();
    }

    protected override void Begin()
    {
        gate.IsEnabled = true;
        for (var i = 0; i < ballCount; i++)
        {
            var column = i % BallsPerRow - BallsPerRow / 2; // Column 0 is in the middle.
            var row = i / BallsPerRow;
            var randomOffset = Random.Range(-0.05f, 0.05f);
            var x = column * BallDistance + randomOffset;
            ball.Instantiate(balls, new(x, LowestRowY + row * BallDistance, 0));
        }
    }

    protected override void OnUpdate() => traffic.Drive(Vars.level);

    void Catch(sgdTruckScoreCalculator truck, Ball caughtBall)
    {
        var previousLevel = Vars.level;
        var previousMultiplier = Vars.comboMultiplier;
        var points = Vars.Catch(truck.multiplier);
        truck.AddPoints(points);
        caughtBall.HideAndMoveAboveFunnel();
        After(SecondsUntilReturn, caughtBall.Node.Show);
        // Up to 36 balls per second fall into a truck. If each of them restarted the sound, it would rattle.
        if (!catchSound.IsPlaying) catchSound.Play();
        ShowCounts();

        if (Vars.level > previousLevel)
        {
            Sound.Play(Sounds.LevelUp);
            currentLevel.PunchScale();
            Celebrate();
        }
        if (Vars.comboMultiplier > previousMultiplier)
        {
            Sound.Play(Sounds.Gift);
            multiplierText.PunchScale(1.5f);
        }
    }

    void LoseBall(Ball lostBall)
    {
        // The sound means that the player has lost the combo multiplier.
        if (Vars.comboMultiplier > 1) Sound.Play(Sounds.Wrong);
        Vars.Lose();
        lostBall.Node.Destroy();
        ShowCounts();

        if (Vars.numberOfBalls > 0 || !IsPlaying) return;
        Lose(gameOverUI);
        gate.IsEnabled = false;
        finalScore.Text = $"{Vars.score}";
    }

    void ShowCounts()
    {
        numberOfBalls.Text = $"{Vars.numberOfBalls}";
        totalScore.Text = $"{Vars.score}";
        currentLevel.Text = $"等级 {Vars.level}";
        multiplierText.Text = $"{Vars.comboMultiplier}X";
        comboSlider.Fraction = Vars.ComboProgress;
    }
}
