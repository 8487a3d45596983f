namespace Whale.TapGames.CattleDisc;

/// <summary>Counts the cows that get there. The more in a row, the more each is worth.</summary>
public sealed class NiGameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float gameOverDelay = 2;

    /// <summary>From so many cows in a row on, each counts so many times.</summary>
    static readonly (int Threshold, float Multiplier)[] Combos = [(10, 3), (5, 2), (3, 1.5f), (0, 1)];

    public NiUIManager ui;
    public NiSpawnController launcher;

    int score, comboCount;

    /// <summary>While it is so, cows jump and walk.</summary>
    public bool isGameActive { get; private set; }

    protected override void OnStart()
    {
        ui.startButton.OnClick(StartGame);
        ui.restartButton.OnClick(StartGame);
    }

    void StartGame()
    {
        Clear();
        isGameActive = true;
        ui.gamePanel.Open(back: ShowStart);
    }

    void ShowStart()
    {
        Clear();
        ui.startPanel.Open();
    }

    void Clear()
    {
        CancelAll();
        foreach (var cow in Node.Children) cow.Destroy();
        (isGameActive, score, comboCount) = (false, 0, 0);
        ui.UpdateTexts(0, 0);
    }

    public void AddScore(NiCattleController cow)
    {
        comboCount++;
        var (threshold, multiplier) = Combos.First(combo => comboCount >= combo.Threshold);
        var points = (int)MathF.Round(10 * multiplier);
        score += points;
        ui.UpdateTexts(score, comboCount);
        cow.Say(multiplier > 1 ? $"+{points}  x{multiplier:F1}" : $"+{points}", multiplier > 1 ? Theme.Amber : Theme.Green);
        Sound.Play(comboCount == threshold ? Sounds.LevelUp : Sounds.Combo(comboCount));
        Burst.At(World.SceneRoot, cow.Node.Position, BurstLook.Puff, Theme.White, 1.5f).Order = 2;
    }

    public void GameOver()
    {
        isGameActive = false;
        Sound.Play(Sounds.Cow);
        ShakeScreen();
        After(gameOverDelay, () => ui.ShowGameOver(score, back: ShowStart));
    }
}
