namespace Whale.TapGames.TruckCatch;

/// <summary>Runs the rounds of the game. A round ends when all balls are lost.</summary>
public sealed class sgdMenus : Game
{
    /// <summary>Seconds until a caught ball falls back onto the pile.</summary>
    const float BackAfter = 1;

    const int BallsPerRow = 13;

    public Node gameOverUI;
    public Label numberOfBalls, totalScore, currentLevel, multiplierText, finalScore;
    public Bar comboSlider;
    public sgdGateControl gate;
    public sgdTruckMovement traffic;
    public sgdBottomBoundaryCollider bottom;
    public Template ball;

    /// <summary>Parent of all balls in the pile.</summary>
    public Node balls;

    public sgdVars Vars { get; private set; } = new();

    protected override void OnCreate()
    {
        bottom.Lost.Add(Lose);
        foreach (var truck in traffic.trucks) truck.Caught.Add(ball => Catch(truck, ball));
    }

    protected override void ResetRound()
    {
        gate.IsEnabled = false;
        foreach (var ball in balls.Children) ball.Destroy();
        Vars = new();
        traffic.LineUp();
        ShowCounts();
    }

    protected override void Begin()
    {
        gate.IsEnabled = true;
        for (var i = 0; i < sgdVars.BallsAtFirst; i++)
            ball.Instantiate(balls, new((i % BallsPerRow - BallsPerRow / 2) * 0.6f + Random.Range(-0.05f, 0.05f), 4.4f + i / BallsPerRow * 0.6f, 0));
    }

    protected override void OnUpdate() => traffic.Drive(Vars.level);

    void Catch(sgdTruckScoreCalculator truck, Ball ball)
    {
        var (level, multiplier) = (Vars.level, Vars.comboMultiplier);
        truck.Add(Vars.Catch(truck.multiplier));
        ball.WaitAbove();
        After(BackAfter, ball.Node.Show);
        Sound.Play(Sounds.Coin, 0.5f);
        ShowCounts();
        if (Vars.level > level)
        {
            Sound.Play(Sounds.LevelUp);
            currentLevel.PunchScale();
            Celebrate();
        }
        if (Vars.comboMultiplier != multiplier)
        {
            Sound.Play(Sounds.Gift);
            multiplierText.PunchScale(1.5f);
        }
    }

    void Lose(Ball ball)
    {
        if (Vars.comboMultiplier > 1) Sound.Play(Sounds.Wrong);
        Vars.Lose();
        ball.Node.Destroy();
        ShowCounts();
        if (Vars.numberOfBalls > 0 || !IsPlaying) return;
        LoseUnlessRecord(gameOverUI);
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
