namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A game without end: monsters come, and the more were hit, the more often and the faster. All that flies is below its node.</summary>
public sealed class MaGameManager : Game
{
    const int PointsForHit = 10;

    /// <summary>How far from the middle monsters appear: all over the screen but for its edges, and where the cannon reaches them.</summary>
    static readonly Vector2 SpawnRange = new(7.1f, 4);

    /// <summary>Seconds from one monster to the next, at first and at last.</summary>
    public float baseMonsterSpawnInterval = 2, minMonsterSpawnInterval = 0.5f;

    /// <summary>How many times as fast as at first monsters fly at last.</summary>
    const float maxMonsterSpeedMultiplier = 2.5f;

    /// <summary>After so many points it gets harder again, by the two steps below.</summary>
    const int difficultyIncreaseStep = 50;

    const float spawnIntervalDecreaseRate = 0.1f, speedIncreaseRate = 0.15f;

    /// <summary>Where the first monster is: so far away that only a ball that is aimed hits it.</summary>
    static readonly Vector2 FirstPosition = new(-5.7f, 2.6f);

    /// <summary>Degrees beside the first monster at which a ball still hits it.</summary>
    const float HitAngle = 5;

    /// <summary>How slowly the cannon passes the first monster while a hand is there: who taps after it is still in time.</summary>
    const float FirstPace = 0.25f;

    public Template monsterPrefab;

    /// <summary>Dots that show where the next ball will fly, but while the cannon smokes.</summary>
    public AimLine aimLine;
    public MaCanonController canonController;
    public Node startPanel;
    public Button fireButton;
    public Label scoreText;

    /// <summary>The one that sees monsters and balls.</summary>
    Eye eye;

    /// <summary>It waits, and a hand taps the button when the cannon points there.</summary>
    MaMonsterController? first;

    public int Score { get; private set; }

    protected override void OnCreate() => fireButton.OnPress(() => canonController.FireBullet(this));

    /// <summary>Who taps the monster itself shoots too.</summary>
    protected override void OnUpdate()
    {
        if (World.Pointer.HasTouched) canonController.FireBullet(this);
        aimLine.IsEnabled = IsPlaying && !IsCoolingDown;
        var isAimed = IsFirstAimedAt;
        canonController.Pace = Guide(first && first.IsEnabled ? fireButton.Sign() : null, isAimed) && isAimed ? FirstPace : 1;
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

    /// <summary>How often monsters come, and how fast, when the child has so many points.</summary>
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

    /// <summary>Makes something that flies, for the chosen eye alone.</summary>
    public Node Make(Template template, Vector2 position) => template.Instantiate(Node, new Vector3(position, 0)).SeenBy(eye);

    public void MonsterHit(MaMonsterController monster)
    {
        if (!monster.IsEnabled) return;
        canonController.Rejoice();
        Score += PointsForHit;
        ShowScore();
        Sound.Play(Sounds.Explosion);
        monster.Say($"+{PointsForHit}");
        monster.Burst();
        monster.Vanish();
    }

    void ShowScore() => scoreText.Text = $"分数: {Score}";
}
