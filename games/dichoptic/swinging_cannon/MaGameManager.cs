namespace Whale.Dichoptic.SwingingCannon;

/// <summary>An endless game. The more monsters the child hits, the faster the monsters move and the more often new ones appear.</summary>
public sealed class MaGameManager : Game
{
    const int PointsPerHit = 10;

    /// <summary>Shortest time in which a child can aim at another monster after a hit. Meanwhile, the cannon doesn't fire.</summary>
    const float AimSeconds = 0.5f;

    /// <summary>Maximum aiming error with which a ball still hits the first monster, in degrees.</summary>
    const float MaxAimingError = 5;

    /// <summary>
    /// The cannon's speed is multiplied by this while the guide hand shows when to fire, so that the child has enough time to tap.
    /// </summary>
    const float GuidedSpeedFactor = 0.25f;

    /// <summary>Maximum horizontal and vertical distance from the middle of the screen at which monsters appear.</summary>
    static readonly Vector2 SpawnRange = new(7.1f, 4);

    /// <summary>Position of the first monster. It is so far away that only an aimed ball hits it.</summary>
    static readonly Vector2 FirstMonsterPosition = new(-5.7f, 2.6f);

    /// <summary>Each time the score has grown by this many points, the game gets harder.</summary>
    public int difficultyIncreaseStep = 50;

    /// <summary>Seconds between monsters at the start.</summary>
    public float baseMonsterSpawnInterval = 2;

    /// <summary>Seconds by which the time between monsters gets shorter at each step of difficulty.</summary>
    public float spawnIntervalDecreaseRate = 0.1f;

    /// <summary>Seconds between monsters at the highest difficulty.</summary>
    public float minMonsterSpawnInterval = 0.5f;

    /// <summary>The monsters' speed multiplier at the start.</summary>
    public float monsterSpeedMultiplier = 1;

    /// <summary>The monsters' speed multiplier grows by this at each step of difficulty.</summary>
    public float speedIncreaseRate = 0.15f;

    /// <summary>The monsters' speed multiplier at the highest difficulty.</summary>
    public float maxMonsterSpeedMultiplier = 2.5f;

    public Template monsterPrefab;
    public AimLine aimLine;
    public MaCanonController canonController;
    public Node startPanel;
    public Button fireButton;
    public Label scoreText;
    public EyeReminder reminder;

    /// <summary>The eye that the child is training. Only this eye sees the monsters and balls.</summary>
    Eye trainedEye;

    /// <summary>
    /// The first monster, which waits until it is hit. The guide hand presses the fire button while the cannon points at this monster.
    /// </summary>
    MaMonsterController? first;

    public int Score { get; private set; }

    protected override void OnCreate() => fireButton.OnPress(() => canonController.FireBullet(this));

    public void SelectEye(Eye eye)
    {
        trainedEye = eye;
        World.Find<Backdrop>()!.Scenery = Scenery.ForTrainedEye(eye);
        startPanel.Open();
    }

    protected override void ResetRound()
    {
        canonController.SetGameActive(false);
        foreach (var flyingObject in Node.Children) flyingObject.Destroy();
        Score = 0;
        ShowScore();
    }

    protected override void Begin()
    {
        canonController.SetGameActive(true);
        // A cannon that swings less than usual may not reach this position.
        var canHitFirstMonster = canonController.CanHit(FirstMonsterPosition);
        first = SpawnMonster(canHitFirstMonster ? FirstMonsterPosition : FindSpawnPosition());
        first.isWaiting = true;
        aimLine.Eye = trainedEye;
        Run(SpawnMonsters());
    }

    protected override void OnUpdate()
    {
        // A tap beside the buttons fires the cannon too, because some children tap the monster instead of the fire button.
        if (World.Pointer.WasTapped) canonController.FireBullet(this);
        var isWaitingAfterMiss = IsCoolingDown;
        aimLine.IsEnabled = IsPlaying && !isWaitingAfterMiss;
        fireButton.IsInteractable = canonController.IsLoaded;
        GuideFirstShot();
    }

    void GuideFirstShot()
    {
        canonController.SwingSpeedFactor = 1;
        // A monster that has been hit is disabled, but exists until it has stopped blinking.
        var isFirstMonsterAlive = first && first.IsEnabled;
        if (!isFirstMonsterAlive) return;

        var isAimed = IsAimedAt(first!);
        var gesture = isAimed ? HandGesture.Hold : HandGesture.Wait;
        ShowGuideHand(fireButton.Icon(), gesture);
        if (IsGuided && isAimed) canonController.SwingSpeedFactor = GuidedSpeedFactor;
    }

    bool IsAimedAt(MaMonsterController monster)
    {
        var monsterAngle = Angles.FromDirection(monster.Node.Position2D - canonController.Node.Position2D);
        var currentAngle = canonController.AngleAfter(seconds: 0);
        var cannonAngle = 90 + currentAngle; // counter-clockwise from the right, like the monster's angle
        return MathF.Abs(cannonAngle - monsterAngle) < MaxAimingError;
    }

    IEnumerator<Wait> SpawnMonsters()
    {
        while (true)
        {
            yield return Wait.Seconds(DifficultyAt(Score).Interval);
            SpawnMonster(FindSpawnPosition());
        }
    }

    /// <summary>
    /// Returns two values that depend on the score: the seconds until the next monster appears, and the monsters' speed multiplier.
    /// </summary>
    public (float Interval, float SpeedMultiplier) DifficultyAt(int score)
    {
        var steps = score / difficultyIncreaseStep;
        var interval = baseMonsterSpawnInterval - spawnIntervalDecreaseRate * steps;
        var speedMultiplier = monsterSpeedMultiplier + speedIncreaseRate * steps;
        return (MathF.Max(minMonsterSpawnInterval, interval), MathF.Min(maxMonsterSpeedMultiplier, speedMultiplier));
    }

    /// <summary>Returns a random position that the cannon can hit.</summary>
    Vector2 FindSpawnPosition()
    {
        while (true)
        {
            var x = Random.Range(-SpawnRange.X, SpawnRange.X);
            var y = Random.Range(-SpawnRange.Y, SpawnRange.Y);
            var position = new Vector2(x, y);
            if (canonController.CanHit(position)) return position;
        }
    }

    MaMonsterController SpawnMonster(Vector2 position)
    {
        var monster = CreateFlyingObject(monsterPrefab, position).Get<MaMonsterController>()!;
        monster.SetPicture(Random.Pick(Props.Monsters));
        monster.speedMultiplier = DifficultyAt(Score).SpeedMultiplier;
        monster.directionX = Random.Pick([-1, 1]);
        return monster;
    }

    /// <summary>Creates a ball or a monster, which only the chosen eye sees.</summary>
    public Node CreateFlyingObject(Template template, Vector2 position) =>
        template.Instantiate(Node, new Vector3(position, 0)).ShowOnlyTo(trainedEye);

    public void MonsterHit(MaMonsterController monster)
    {
        // Another ball may have hit the monster already.
        if (!monster.IsEnabled) return;
        reminder.CountSuccess();
        Score += PointsPerHit;
        ShowScore();
        Sound.Play(Sounds.Explosion);
        monster.ShowFloatingText($"+{PointsPerHit}");
        monster.ShowBurst();
        monster.Vanish();
        ExpectLateTaps(AimSeconds);
    }

    void ShowScore() => scoreText.Text = $"分数: {Score}";
}
