namespace Whale.PlacementPuzzles.CarPark;

/// <summary>
/// Starts a level, and ends it when the child wins or loses. The child taps parked cars. Each drives to a free slot above the car park and
/// becomes a cannon there. The cannons protect a castle from monsters.
/// </summary>
public sealed class GameControl : Game
{
    /// <summary>Seconds for which the end of a level stays visible before the result page covers it.</summary>
    const float SecondsToResult = 2;

    /// <summary>The levels, from the easiest to the hardest. Set them before the list of levels is created.</summary>
    public IReadOnlyList<Level> m_Levels = Level.All;

    /// <summary>Number of slots for cannons at the start of a level, up to 5.</summary>
    public int m_InitialSlotCount = 3;

    /// <summary>Number of times that a cannon shoots before it disappears.</summary>
    public int m_MaxBullets = 5;

    /// <summary>Number of balls or rockets that a cannon shoots at the same time.</summary>
    public int m_MaxProjectilesPerShot = 1;

    /// <summary>Number of times that a cannon shoots per second.</summary>
    public float m_FireRate = 1;

    /// <summary>Opacity that a cannon loses with each shot.</summary>
    public float m_FadeSpeed = 0.1f;

    // Speeds in units per second.
    public float m_ProjectileSpeed = 13;
    public float m_RocketSpeed = 8;
    public float m_EnemySpeed = 1.1f;

    /// <summary>Seconds between two monsters.</summary>
    public float m_SpawnInterval = 0.85f;

    // Number of hits that defeat a monster. Type 1 is the alien, and type 2 the ogre.
    public int m_EnemyType1Health = 2;
    public int m_EnemyType2Health = 2;

    // Health that the castle loses when a monster of this type reaches it.
    public int m_EnemyType1HitPower = 20;
    public int m_EnemyType2HitPower = 20;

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
        addSlotButton.OnClick(() => grid.AddSlot());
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
        var level = m_Levels[levels.Current - 1];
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
