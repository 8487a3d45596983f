namespace Whale.Dichoptic.SwingingCannon;

/// <summary>An endless game. The more monsters the child hits, the faster the monsters move and the more often new ones appear.</summary>
public sealed class MaGameManager : Game
{
    const int PointsForHit = 10;

    /// <summary>Maximum horizontal and vertical distance from the middle of the screen at which monsters appear.</summary>
    static readonly Vector2 SpawnRange = new(7.1f, 4);

    /// <summary>Seconds between monsters, at the start and at the highest difficulty.</summary>
    public float baseMonsterSpawnInterval = 2, minMonsterSpawnInterval = 0.5f;

    const float maxMonsterSpeedMultiplier = 2.5f;

    /// <summary>Each time the score has grown by this many points, the game gets harder.</summary>
    const int difficultyIncreaseStep = 50;

    const float spawnIntervalDecreaseRate = 0.1f, speedIncreaseRate = 0.15f;

    /// <summary>Position of the first monster. It is so far away that only an aimed ball hits it.</summary>
    static readonly Vector2 FirstPosition = new(-5.7f, 2.6f);

    /// <summary>Maximum aiming error with which a ball still hits the first monster, in degrees.</summary>
    const float HitAngle = 5;

    /// <summary>
    /// The cannon's speed is multiplied by this while the guide hand shows when to fire, so that the child has enough time to tap.
    /// </summary>
    const float FirstPace = 0.25f;

    public Template monsterPrefab;
    public AimLine aimLine;
    public MaCanonController canonController;
    public Node startPanel;
    public Button fireButton;
    public Label scoreText;

    /// <summary>The eye that the child is training. Only this eye sees the monsters and balls.</summary>
    Eye eye;

    /// <summary>
    /// The first monster, which waits until it is hit. The guide hand taps the fire button when the cannon points at this monster.
    /// </summary>
    MaMonsterController? first;

    public int Score { get; private set; }

    protected override void OnCreate() => fireButton.OnPress(() => canonController.FireBullet(this));

    /// <summary>
    /// Fires the cannon when the child taps anywhere on the screen, because some children tap the monster instead of the button.
    /// </summary>
    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) canonController.FireBullet(this);
        aimLine.IsEnabled = IsPlaying && !IsCoolingDown;
        var isAimed = IsFirstAimedAt;
        canonController.Pace = ShowGuideHand(first && first.IsEnabled ? fireButton.Icon() : null, isAimed) && isAimed ? FirstPace : 1;
    }

    public void SelectEye(Eye chosen)
    {
        eye = chosen;
        World.Find<Backdrop>()!.Scenery = Scenery.NightFor(eye);
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        canonController.SetGameActive(false);
        foreach (var node in Node.Children) node.Destroy();
        Score = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        canonController.SetGameActive(true);
        first = SpawnMonster(FirstPosition);
        first.isWaiting = true;
        aimLine.Eye = eye;
        Run(SpawnMonsters());
    }

    bool IsFirstAimedAt => MathF.Abs(90 + canonController.AngleIn(0) - Angles.FromDirection(FirstPosition - canonController.Node.Position2D)) < HitAngle;

    IEnumerator<Wait> SpawnMonsters()
    {
        while (true)
        {
            yield return Wait.Seconds(DifficultyAt(Score).Interval);
            SpawnMonster(FindPosition());
        }
    }

    /// <summary>
    /// Returns two values that depend on the score: the seconds until the next monster appears, and the monsters' speed multiplier.
    /// </summary>
    public (float Interval, float SpeedMultiplier) DifficultyAt(int points)
    {
        var steps = points / difficultyIncreaseStep;
        return (
            MathF.Max(minMonsterSpawnInterval, baseMonsterSpawnInterval - spawnIntervalDecreaseRate * steps),
            MathF.Min(maxMonsterSpeedMultiplier, 1 + speedIncreaseRate * steps));
    }

    Vector2 FindPosition()
    {
        Vector2 position;
        do position = new(Random.Range(-SpawnRange.X, SpawnRange.X), Random.Range(-SpawnRange.Y, SpawnRange.Y));
        while (!canonController.Reaches(position));
        return position;
    }

    MaMonsterController SpawnMonster(Vector2 position)
    {
        var monster = Make(monsterPrefab, position).Get<MaMonsterController>()!;
        monster.SetPicture(Random.Pick(Props.Monsters));
        (monster.speedMultiplier, monster.directionX) = (DifficultyAt(Score).SpeedMultiplier, Random.Pick([-1, 1]));
        return monster;
    }

    /// <summary>Creates a flying object that only the chosen eye sees.</summary>
    public Node Make(Template template, Vector2 position) => template.Instantiate(Node, new Vector3(position, 0)).SeenBy(eye);

    public void MonsterHit(MaMonsterController monster)
    {
        if (!monster.IsEnabled) return;
        canonController.Rejoice();
        Score += PointsForHit;
        ShowScore();
        Sound.Play(Sounds.Explosion);
        monster.ShowFloatingText($"+{PointsForHit}");
        monster.ShowBurst();
        monster.Vanish();
    }

    void ShowScore() => scoreText.Text = $"分数: {Score}";
}
