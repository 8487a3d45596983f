namespace Whale.Jumps.LoopJumper;

/// <summary>
/// Counts the nuts. By default, the hamster runs faster after every ten nuts. After every fifteen nuts, new nuts appear and the wheel
/// changes its colour.
/// </summary>
public sealed class xhsGameManager : Game
{
    const string BestScoreKey = "_BESTSCORE";
    const string LastScoreKey = "_LASTSCORE";

    /// <summary>Each time the score rises by this many points, the wheel can hold one more burr.</summary>
    const int PointsPerBurr = 60;

    /// <summary>Smallest angle between the hamster and a new burr, in degrees.</summary>
    const float MinAngleToNewBurr = 100;

    /// <summary>Half the height of the camera's view at the start of a round. The camera then zooms out.</summary>
    const float CloseUpSize = 3;

    const float ZoomSeconds = 0.5f;

    /// <summary>Seconds until the next burr (a prickly seed) appears, unless there are enough.</summary>
    public float baseHazardSpawnInterval = 2;

    /// <summary>Number of nuts that appear at once. Some names in this game call them dots.</summary>
    public int numberOfDotsToCreate = 15;

    /// <summary>Seconds that a new nut takes from the centre of the wheel to its position.</summary>
    public float timeAnimItemInDotToCollect = 0.3f;

    /// <summary>Seconds that the hamster takes for a lap at the start of a round.</summary>
    public float initialTimeForCompleteCircle = 6;

    /// <summary>Seconds that the hamster takes for its fastest lap.</summary>
    public float minTimeForCompleteCircle = 2.5f;

    /// <summary>Each time the hamster runs faster, a lap gets shorter by this many seconds.</summary>
    public float speedIncreaseAmount = 0.1f;

    /// <summary>The hamster runs faster each time the score has risen by this many points. With 0, its speed stays the same.</summary>
    public int pointsPerSpeedIncrease = 10;

    /// <summary>A duration, not a speed: the hamster's jump takes this many seconds.</summary>
    public float playerJumpSpeedInSeconds = 0.12f;

    /// <summary>Half the height of the camera's view during a round. The wheel fits into the view only if this is at least 4.5.</summary>
    public float cameraSize = 5;

    /// <summary>Colours of the wheel. Each round begins with the first one, and the next ones are picked at random.</summary>
    public Color[] listColors = [Theme.Purple, Theme.Coral, Theme.Teal, Theme.Pink, Theme.Amber];

    /// <summary>Template of the nuts.</summary>
    public Template dot;

    /// <summary>Template of the burrs.</summary>
    public Template hazard;

    /// <summary>The hamster wheel.</summary>
    public xhsCircle circle;

    public xhsPlayer player;
    public Camera camera;
    public Node gameOverPanel;
    public Label pointText, textLast, textBest, finalText, recordText;

    /// <summary>Parent node of the nuts and burrs.</summary>
    Node spawned = null!;

    /// <summary>Current colour of the wheel.</summary>
    Color mainColor;

    /// <summary>Seconds that the hamster takes for a lap.</summary>
    float lapTime;

    /// <summary>Whether the next burr is the first one of the round.</summary>
    bool isFirst;

    public int point { get; private set; }

    /// <summary>World position of the score near the upper left corner of the screen, to which collected nuts fly.</summary>
    public Vector2 ScorePosition
    {
        get
        {
            const float usualCameraSize = 5;
            var halfScreenWidth = usualCameraSize * Screen.Size.X / Screen.Size.Y;
            return new Vector2(2.6f - halfScreenWidth, 4) * cameraSize / usualCameraSize;
        }
    }

    List<xhsHazard> Hazards => spawned.GetAllInChildren<xhsHazard>();

    protected override void OnCreate()
    {
        spawned = Node.AddChild("Spawned");
        player.RanIntoBurr = GameOver;
        player.Landed = Land;
    }

    protected override void ResetRound()
    {
        foreach (var node in spawned.Children) node.Destroy();
        this.StopTweens();
        camera.HalfHeight = cameraSize;
        ShowColor(listColors[0]);
        player.Stand();
        point = 0;
        lapTime = initialTimeForCompleteCircle;
        isFirst = true;
        pointText.Text = "0";
        textBest.Text = $"Best\n {Settings.GetInt(BestScoreKey)}";
        textLast.Text = $"Last\n {Settings.GetInt(LastScoreKey)}";
    }

    protected override void Begin()
    {
        camera.HalfHeight = CloseUpSize;
        this.Animate(from: CloseUpSize, to: cameraSize, ZoomSeconds, size => camera.HalfHeight = size);
        player.Begin(lapTime);
        InstantiateDots();
        Every(baseHazardSpawnInterval, InstantiateHazard);
        Sound.Play(Sounds.Go);
    }

    void InstantiateDots()
    {
        for (var i = 0; i < numberOfDotsToCreate; i++)
        {
            var nut = dot.Instantiate(spawned).Get<xhsDotToCollect>()!;
            nut.Collected = Add1Point;
            nut.Init(angle: i * 360 / numberOfDotsToCreate);
        }
    }

    /// <summary>Adds a burr, unless there are enough. A slow one appears ahead of the hamster, and a fast one behind it.</summary>
    void InstantiateHazard()
    {
        var maxBurrs = 1 + point / PointsPerBurr;
        if (Hazards.Count >= maxBurrs) return;
        var burr = hazard.Instantiate(spawned).Get<xhsHazard>()!;
        var isSlow = isFirst || Random.Chance(0.5f);
        isFirst = false;
        burr.ChooseLapTimeFactor(isSlow);
        var angleToHamster = Random.Range(MinAngleToNewBurr, 180);
        burr.Angle = isSlow ? player.Angle + angleToHamster : player.Angle - angleToHamster;
        burr.LapTime = lapTime * burr.LapTimeFactor;
    }

    void Add1Point()
    {
        point++;
        pointText.Text = $"{point}";
        pointText.PunchScale();
        Sound.Play(Sounds.Coin, volume: 0.5f);
        var isSpeedUpDue = pointsPerSpeedIncrease > 0 && point % pointsPerSpeedIncrease == 0;
        if (isSpeedUpDue) SpeedUp();
        var isWheelEmpty = point % numberOfDotsToCreate == 0;
        if (isWheelEmpty) ContinueWithNewDots();
    }

    void SpeedUp()
    {
        lapTime = MathF.Max(lapTime - speedIncreaseAmount, minTimeForCompleteCircle);
        player.LapTime = lapTime;
        foreach (var burr in Hazards) burr.LapTime = lapTime * burr.LapTimeFactor;
    }

    void ContinueWithNewDots()
    {
        InstantiateDots();
        InstantiateHazard();
        Sound.Play(Sounds.LevelUp);
        var oldColor = mainColor;
        var newColor = Random.Pick(listColors);
        this.Animate(from: 0, to: 1, seconds: 1, progress => ShowColor(Color.Lerp(oldColor, newColor, progress)));
    }

    void ShowColor(Color color)
    {
        mainColor = color;
        circle.Color = color;
    }

    void Land()
    {
        Sound.Play(Sounds.Land);
        foreach (var burr in Hazards) burr.Flinch();
    }

    protected override void SaveResult()
    {
        Settings.Set(LastScoreKey, point);
        SaveBest(BestScoreKey, point);
    }

    void GameOver()
    {
        foreach (var burr in Hazards) burr.IsEnabled = false;
        player.Fall();
        ShakeScreen();
        WinIfRecordElseLose(gameOverPanel, closeUpOf: player);
        finalText.Text = $"{point}";
        recordText.Text = IsRecord ? "新纪录！" : $"最高分 {Settings.GetInt(BestScoreKey)}";
    }
}
