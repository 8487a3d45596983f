namespace Whale.Jumps.LoopJumper;

/// <summary>Counts nuts. With every ten the laps get faster, with every fifteen there are new nuts, one burr more and another colour.</summary>
public sealed class xhsGameManager : Component
{
    const string BestScore = "_BESTSCORE", LastScore = "_LASTSCORE";

    const int numberOfDotsToCreate = 15, pointsPerSpeedIncrease = 10;
    const float initialTimeForCompleteCircle = 6, minTimeForCompleteCircle = 2.5f, speedIncreaseAmount = 0.1f;

    /// <summary>Seconds from burr to burr.</summary>
    const float HazardSpawnInterval = 3;

    /// <summary>With so many points there may be one burr more at the same time.</summary>
    const int PointsPerBurr = 40;

    /// <summary>Degrees between the hamster and a burr that comes in.</summary>
    const float Distance = 100;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.2f;

    static readonly Color[] listColors = [Theme.Purple, Theme.Coral, Theme.Teal, Theme.Pink, Theme.Amber];

    public Template dot, hazard;
    public xhsCircle circle;
    public xhsPlayer player;
    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label pointText, textLast, textBest, finalText, recordText;

    Node things = null!;
    Color mainColor = listColors[0];
    float lapTime;

    public int point { get; private set; }
    public bool isGameOver { get; private set; } = true;

    protected override void OnCreate() => things = Node.AddChild("Things");

    protected override void OnStart()
    {
        startButton.OnClick(DOStart);
        restartButton.OnClick(DOStart);
        player.Hurt = GameOver;
        player.Landed = Land;
        circle.Color = mainColor;
        ShowMenu();
    }

    void ShowMenu()
    {
        CancelAll();
        Clear();
        (textBest.Text, textLast.Text) = ($"Best\n {Settings.GetInt(BestScore)}", $"Last\n {Settings.GetInt(LastScore)}");
        startPanel.Open();
    }

    void Clear()
    {
        isGameOver = true;
        foreach (var thing in things.Children) thing.Destroy();
        player.Stand();
    }

    void DOStart()
    {
        Clear();
        (isGameOver, point, lapTime) = (false, 0, initialTimeForCompleteCircle);
        pointText.Text = "0";
        player.LapTime = lapTime;
        player.Begin();
        InstantiateDots();
        Every(HazardSpawnInterval, InstantiateHazard);
        Sound.Play(Sounds.Go);
        gamePanel.Open(back: ShowMenu);
    }

    void InstantiateDots()
    {
        for (var i = 0; i < numberOfDotsToCreate; i++)
        {
            var made = dot.Make(things).Get<xhsDotToCollect>()!;
            made.Collected = Add1Point;
            made.Init(i * 360 / numberOfDotsToCreate);
        }
    }

    void InstantiateHazard()
    {
        if (Hazards.Count > point / PointsPerBurr) return;
        var made = hazard.Make(things).Get<xhsHazard>()!;
        made.Angle = player.Angle + Random.Range(Distance, 360 - Distance);
        made.LapTime = lapTime * made.Slowness;
        made.Node.Get<Picture>()!.Tint = mainColor;
    }

    void Add1Point()
    {
        pointText.Text = $"{++point}";
        pointText.Pop();
        Sound.Play(Sounds.Coin, 0.5f);
        if (point % pointsPerSpeedIncrease == 0) SpeedUp();
        if (point % numberOfDotsToCreate == 0) BeginRound();
    }

    void SpeedUp()
    {
        lapTime = MathF.Max(lapTime - speedIncreaseAmount, minTimeForCompleteCircle);
        player.LapTime = lapTime;
        foreach (var burr in Hazards) burr.LapTime = lapTime * burr.Slowness;
    }

    void BeginRound()
    {
        InstantiateDots();
        InstantiateHazard();
        Sound.Play(Sounds.LevelUp);
        var (from, to) = (mainColor, Random.Pick(listColors));
        this.Animate(0, 1, 1, share => ShowColor(Color.Lerp(from, to, share)));
    }

    void ShowColor(Color color)
    {
        mainColor = circle.Color = color;
        foreach (var burr in Hazards) burr.Node.Get<Picture>()!.Tint = color;
    }

    List<xhsHazard> Hazards => things.GetAll<xhsHazard>();

    void Land()
    {
        Sound.Play(Sounds.Land);
        foreach (var burr in Hazards) burr.Flinch();
    }

    void GameOver()
    {
        if (isGameOver) return;
        isGameOver = true;
        CancelAll();
        foreach (var burr in Hazards) burr.IsEnabled = false;
        player.Fall();
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, ShowGameOverPanel);
    }

    void ShowGameOverPanel()
    {
        var isRecord = point > Settings.GetInt(BestScore);
        Settings.Set(LastScore, point);
        if (isRecord) Settings.Set(BestScore, point);
        Settings.Save();
        (finalText.Text, recordText.Text) = ($"{point}", isRecord ? "新纪录！" : $"最高分 {Settings.GetInt(BestScore)}");
        if (isRecord) Celebrate();
        gameOverPanel.Open(back: ShowMenu);
    }
}
