namespace Whale.PlacementPuzzles.CarPark;

/// <summary>
/// Starts a level, and ends it when the child wins or loses. The child taps parked cars. Each drives to a free slot above the car park and
/// becomes a cannon there. The cannons protect a castle from monsters.
/// </summary>
public sealed class GameControl : Game
{
    /// <summary>Seconds for which the end of a level stays visible before the result page covers it.</summary>
    const float SecondsToResult = 2;

    public Castle castle;
    public Levels levels;
    public Node winPanel, losePanel, allSlotsTakenMessage;
    public Button shuffleButton, addSlotButton;
    public Label levelText;

    GridManager grid = null!;
    EnemyManager enemies = null!;

    protected override void OnCreate()
    {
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

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        allSlotsTakenMessage.Hide();
        addSlotButton.Node.Show();
        castle.Reset();
    }

    protected override void Begin()
    {
        levelText.Text = $"Level {levels.Current}";
        var level = Level.Of(levels.Current);
        grid = AddToLevel("Cars").Add(new GridManager { level = level, game = this });
        enemies = AddToLevel("Enemies").Add(new EnemyManager { level = level, game = this, grid = grid });
    }

    /// <summary>Adds a node that is removed at the end of the level.</summary>
    public Node AddToLevel(string name) => Node.AddChild(name);

    /// <summary>Plays a sound at a low volume. Up to five cannons shoot at the same time, so their sounds add up.</summary>
    public void PlayQuietly(SoundClip sound) => Sound.Play(sound, volume: 0.56f);

    /// <summary>Returns the nearest monster in sight, or null.</summary>
    public Enemy? FindNearestEnemy(Vector2 position) =>
        enemies.Enemies.Where(enemy => enemy.IsInSight).MinBy(enemy => Vector2.Distance(enemy.Node.Position2D, position));

    public void HandleWin()
    {
        Win(winPanel, SecondsToResult);
        levels.SaveWin();
        foreach (var enemy in enemies.Enemies) enemy.Node.ScaleTo(0, 0.4f).Ease(Ease.InBack);
    }

    public void HandleLose() => Lose(losePanel, after: SecondsToResult, closeUpOf: castle);
}
