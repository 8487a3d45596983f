namespace Whale.Jumps.LoopJumper;

/// <summary>
/// Counts the nuts. After every ten nuts the hamster runs faster. After every fifteen nuts, new nuts appear and the wheel changes its
/// colour.
/// </summary>
public sealed class xhsGameManager : Game
{
    const string BestScore = "_BESTSCORE", LastScore = "_LASTSCORE";
    const int numberOfDotsToCreate = 15, pointsPerSpeedIncrease = 10;
    const float initialTimeForCompleteCircle = 6, minTimeForCompleteCircle = 2.5f, speedIncreaseAmount = 0.1f;

    /// <summary>Seconds until the next burr (a prickly seed) appears.</summary>
    const float HazardSpawnInterval = 2;

    /// <summary>Each time the score rises by this many points, the wheel can hold one more burr.</summary>
    const int PointsPerBurr = 60;

    /// <summary>Smallest angle between the hamster and a new burr, in degrees.</summary>
    const float Distance = 100;

    static readonly Color[] listColors = [Theme.Purple, Theme.Coral, Theme.Teal, Theme.Pink, Theme.Amber];

    public Template dot, hazard;
    public xhsCircle circle;
    public xhsPlayer player;
    public Node gameOverPanel;
    public Label pointText, textLast, textBest, finalText, recordText;

    Node spawned = null!;
    Color mainColor;
    float lapTime;

    /// <summary>Whether the next burr is the first one of the round.</summary>
    bool isFirst;

    public int point { get; private set; }

    List<xhsHazard> Hazards => spawned.GetAllInChildren<xhsHazard>();

    protected override void OnCreate()
    {
        spawned = Node.AddChild("Spawned");
        (player.Hurt, player.Landed) = (GameOver, Land);
    }

    protected override void ResetRound()
    {
        foreach (var node in spawned.Children) node.Destroy();
        this.StopTweens();
        ShowColor(listColors[0]);
        player.Stand();
        (point, lapTime, isFirst) = (0, initialTimeForCompleteCircle, true);
        (pointText.Text, textBest.Text, textLast.Text) = ("0", $"Best\n {Settings.GetInt(BestScore)}", $"Last\n {Settings.GetInt(LastScore)}");
    }

    protected override void Begin()
    {
        player.Begin(lapTime);
        InstantiateDots();
        Every(HazardSpawnInterval, InstantiateHazard);
        Sound.Play(Sounds.Go);
    }

    void InstantiateDots()
    {
        for (var i = 0; i < numberOfDotsToCreate; i++)
        {
            var made = dot.Instantiate(spawned).Get<xhsDotToCollect>()!;
            made.Collected = Add1Point;
            made.Init(i * 360 / numberOfDotsToCreate);
        }
    }

    void InstantiateHazard()
    {
        if (Hazards.Count > point / PointsPerBurr) return;
        var made = hazard.Instantiate(spawned).Get<xhsHazard>()!;
        made.IsSlow = isFirst || Random.Chance(0.5f);
        isFirst = false;
        made.Angle = player.Angle + (made.IsSlow ? 1 : -1) * Random.Range(Distance, 180);
        made.LapTime = lapTime * made.Slowness;
    }

    void Add1Point()
    {
        pointText.Text = $"{++point}";
        pointText.PunchScale();
        Sound.Play(Sounds.Coin, 0.5f);
        if (point % pointsPerSpeedIncrease == 0) SpeedUp();
        if (point % numberOfDotsToCreate == 0) ContinueWithNewDots();
    }

    void SpeedUp()
    {
        lapTime = MathF.Max(lapTime - speedIncreaseAmount, minTimeForCompleteCircle);
        player.LapTime = lapTime;
        foreach (var burr in Hazards) burr.LapTime = lapTime * burr.Slowness;
    }

    void ContinueWithNewDots()
    {
        InstantiateDots();
        InstantiateHazard();
        Sound.Play(Sounds.LevelUp);
        var (from, to) = (mainColor, Random.Pick(listColors));
        this.Animate(0, 1, 1, fraction => ShowColor(Color.Lerp(from, to, fraction)));
    }

    void ShowColor(Color color) => mainColor = circle.Color = color;

    void Land()
    {
        Sound.Play(Sounds.Land);
        foreach (var burr in Hazards) burr.Flinch();
    }

    void GameOver()
    {
        foreach (var burr in Hazards) burr.IsEnabled = false;
        player.Fall();
        ShakeScreen();
        Settings.Set(LastScore, point);
        SaveBest(BestScore, point);
        Settings.Save();
        (finalText.Text, recordText.Text) = ($"{point}", IsRecord ? "新纪录！" : $"最高分 {Settings.GetInt(BestScore)}");
        LoseUnlessRecord(gameOverPanel, victim: player);
    }
}
