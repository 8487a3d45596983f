namespace Whale.PlacementPuzzles.CarPark;

/// <summary>Begins a level, judges how it ends, and leads from page to page.</summary>
public sealed class GameControl : Component
{
    /// <summary>Seconds in which the end is seen, before a panel covers it.</summary>
    const float LookBack = 2;

    const float MessageSeconds = 2.5f;

    public Castle castle;
    public Levels levels;
    public Node startPanel, levelPanel, gamePanel, winPanel, losePanel, emptySlotsMessage;
    public Button startButton, continueButton, againButton, retryButton, restartButton, shuffleButton, addSlotButton;
    public Label levelText;

    GridManager grid = null!;
    EnemyManager enemies = null!;

    public int LevelNumber { get; private set; }
    public bool IsGamePaused { get; private set; } = true;

    protected override void OnStart()
    {
        startButton.OnClick(ShowLevels);
        continueButton.OnClick(() => StartGame(LevelNumber % Level.Count + 1));
        foreach (var button in (ReadOnlySpan<Button>)[againButton, retryButton, restartButton]) button.OnClick(() => StartGame(LevelNumber));
        shuffleButton.OnClick(() =>
        {
            Sound.Play(Sounds.Whoosh);
            grid.ReshuffleCars();
        });
        addSlotButton.OnClick(() =>
        {
            grid.AddSlot();
            addSlotButton.Node.IsActive = grid.CanAddSlot;
        });
    }

    void ShowStart() => startPanel.Open();

    void ShowLevels()
    {
        Clear();
        levelPanel.Open(ShowStart);
    }

    public void StartGame(int number)
    {
        Clear();
        (LevelNumber, IsGamePaused) = (number, false);
        gamePanel.Open(ShowLevels);
        levelText.Text = $"第 {number} 关";
        emptySlotsMessage.Hide();
        addSlotButton.Node.Show();
        castle.Reset();
        var level = Level.Of(number);
        grid = AddToLevel("Cars").Add(new GridManager { level = level, game = this });
        enemies = AddToLevel("Enemies").Add(new EnemyManager { level = level, game = this });
    }

    /// <summary>A new thing that goes with the level.</summary>
    public Node AddToLevel(string name) => Node.AddChild(name);

    public Enemy? FindNearestEnemy(Vector2 place) =>
        enemies.Enemies.Where(enemy => enemy.IsInSight).MinBy(enemy => Vector2.Distance(enemy.Node.Position2D, place));

    public void ShowEmptySlotsMessage()
    {
        emptySlotsMessage.Show();
        emptySlotsMessage.Pop();
        Cancel(emptySlotsMessage.Hide);
        After(MessageSeconds, emptySlotsMessage.Hide);
    }

    public void HandleWin()
    {
        if (IsGamePaused) return;
        End(winPanel);
        Sound.Play(Sounds.Win);
        Celebrate();
        levels.Win(LevelNumber, castle.Health > 90 ? 3 : castle.Health > 50 ? 2 : 1);
        foreach (var enemy in enemies.Enemies) enemy.Node.ScaleTo(0, 0.4f).Ease(Ease.InBack);
    }

    public void HandleLose()
    {
        if (IsGamePaused) return;
        End(losePanel);
        Sound.Play(Sounds.Lose);
    }

    void End(Node panel)
    {
        IsGamePaused = true;
        After(LookBack, () => panel.Open(ShowLevels));
    }

    void Clear()
    {
        CancelAll();
        IsGamePaused = true;
        foreach (var thing in Node.Children) thing.Destroy();
    }
}
