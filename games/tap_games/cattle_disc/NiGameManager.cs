namespace Whale.TapGames.CattleDisc;

/// <summary>
/// Counts the cows that land. The more cows land in a row, the more points each of them is worth. When the planet is full, the herd moves
/// on to the next one.
/// </summary>
public sealed class NiGameManager : Game
{
    const float gameOverDelay = 2;

    /// <summary>Angle in degrees that a cow needs to land between two others. If no gap is wider, the planet is full.</summary>
    const float NarrowGap = 50;

    /// <summary>Speed at which the cows walk around the first planet, in degrees per second.</summary>
    const float FirstSpeed = 50;

    /// <summary>Increase in the cows' speed on each new planet, in degrees per second.</summary>
    const float Faster = 5;

    /// <summary>On each new planet, cows can jump only after this many seconds, so that the child has time to look.</summary>
    const float LookSeconds = 1;

    const int MinCombo = 3;

    /// <summary>Points are multiplied by <c>Multiplier</c> when at least <c>Threshold</c> cows have landed in a row.</summary>
    static readonly (int Threshold, float Multiplier)[] Combos = [(10, 3), (5, 2), (3, 1.5f), (0, 1)];

    public NiSpawnController launcher;
    public Node disc, gameOverPanel;
    public Label scoreText, comboText, finalText;

    int score, comboCount, planet;

    protected override void ResetRound()
    {
        foreach (var cow in Node.Children) cow.Destroy();
        (score, comboCount) = (0, 0);
        disc.StopTweens();
        Arrive(0);
        ShowCounts();
    }

    protected override void Begin() => Settle();

    void ShowCounts()
    {
        scoreText.Text = $"分数: {score}";
        comboText.Text = $"连击: {comboCount}";
        comboText.Node.IsActive = comboCount >= MinCombo;
    }

    void Arrive(int number)
    {
        planet = number;
        disc.SetPicture(Props.Planets[planet % Props.Planets.Length]);
        disc.UniformScale = 1;
        launcher.rotationSpeed = FirstSpeed + planet * Faster;
    }

    /// <summary>Puts two cows on the planet, so that the child has to aim from the beginning.</summary>
    void Settle()
    {
        var angle = Random.Range(0, 360f);
        launcher.MakeCow().StandAt(angle);
        launcher.MakeCow().StandAt(angle + Random.Range(90f, 270));
        launcher.PauseFor(LookSeconds);
    }

    public void AddScore(NiCattleController cow)
    {
        comboCount++;
        var (threshold, multiplier) = Combos.First(combo => comboCount >= combo.Threshold);
        var points = (int)MathF.Round(10 * multiplier);
        score += points;
        ShowCounts();
        scoreText.PunchScale();
        // The points appear on the planet, because the child is already looking there for the next gap.
        disc.ShowFloatingText(multiplier > 1 ? $"+{points}  x{multiplier:F1}" : $"+{points}", multiplier > 1 ? Theme.Amber : Theme.Green);
        Sound.Play(comboCount == threshold ? Sounds.LevelUp : Sounds.Combo(comboCount));
        Burst.ShowAt(World.SceneRoot, cow.Node.Position, BurstLook.Puff, Theme.White, 1.5f).Order = 2;
        if (Angles.WidestGap(Node.GetAllInChildren<NiCattleController>().Select(controller => controller.Node.LocalAngle)) < NarrowGap) Run(MoveOn());
    }

    IEnumerator<Wait> MoveOn()
    {
        launcher.PauseFor(float.PositiveInfinity);
        Sound.Play(Sounds.Win);
        Celebrate();
        disc.ShowFloatingText("下一个星球！");
        foreach (var cow in Node.GetAllInChildren<NiCattleController>()) cow.JumpOff();
        yield return Wait.Seconds(1);
        yield return disc.ScaleTo(0, 0.3f).Ease(Ease.In);
        Arrive(planet + 1);
        disc.UniformScale = 0;
        yield return disc.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Settle();
    }

    public void GameOver(NiCattleController cow)
    {
        if (!IsPlaying) return;
        LoseUnlessRecord(gameOverPanel, gameOverDelay, cow);
        Sound.Play(Sounds.Cow);
        ShakeScreen();
        finalText.Text = $"得了 {score} 分！";
    }
}
