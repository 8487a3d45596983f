namespace Whale.TapGames.TowerStacking;

/// <summary>Runs a game in which the player builds a tower. Each floor consists of two pillars with a platform on top.</summary>
public sealed class BaGameManager : Game
{
    const string HighestLevelSetting = "HighestLevel";

    /// <summary>Height of a pillar together with the platform on it.</summary>
    const float FloorHeight = 3.5f;

    const int PillarsPerFloor = 2;
    const int PiecesPerFloor = PillarsPerFloor + 1;
    public const float PillarWidth = 1.3f;

    /// <summary>Number of upper floors that can fall. With many more loose pieces, even an exact tower would collapse.</summary>
    const int LooseFloors = 5;

    /// <summary>Vertical position of the centre of the pillars on the first floor.</summary>
    const float FirstPillarY = -2.4f;

    /// <summary>Vertical position of the centre of the platform on the first floor.</summary>
    const float FirstPlatformY = -0.65f;

    /// <summary>Seconds until the result page opens, so that the child can watch the tower collapse.</summary>
    const float CollapseSeconds = 2;

    /// <summary>
    /// Seconds until the next piece appears. Meanwhile, the dropped piece falls and comes to rest. In spite of the field's name, the
    /// stability of the tower is checked all the time.
    /// </summary>
    public float stabilityCheckDelay = 1.4f;

    public Template pillarPrefab, platformPrefab;

    /// <summary>Pale pillars that show where the first two pillars belong.</summary>
    public Node[] palePillars = [];

    public Node gameOverPanel;
    public Label currentLevelText, highestLevelText, finalScoreText;
    public BaScoreManager scoreManager;
    public BaObjectController objectController;
    public BaPhysicsChecker physicsChecker;
    public BaCameraController cameraController;

    /// <summary>Dropped pillars of the floor that the player is building.</summary>
    readonly List<Node> currentPillars = [];

    /// <summary>Number of finished floors.</summary>
    public int CurrentLevel { get; private set; }

    /// <summary>Returns the vertical position at which the centre of a piece should be.</summary>
    /// <param name="piece">Index of the piece, starting at 0.</param>
    public static float PlannedY(int piece)
    {
        var floor = piece / PiecesPerFloor;
        var isPillar = piece % PiecesPerFloor < PillarsPerFloor;
        return (isPillar ? FirstPillarY : FirstPlatformY) + floor * FloorHeight;
    }

    protected override void OnCreate() => objectController.Dropped.Add(PlaceCurrentObject);

    protected override void ResetRound()
    {
        CurrentLevel = 0;
        objectController.ReleaseControl();
        cameraController.ResetCamera();
        foreach (var piece in Node.Children) piece.Destroy();
        currentPillars.Clear();
        foreach (var palePillar in palePillars) palePillar.Show();
        ShowLevels();
    }

    protected override void Begin() => SpawnNext();

    void ShowLevels()
    {
        currentLevelText.Text = $"当前层数: {CurrentLevel}";
        highestLevelText.Text = $"历史最高: {Settings.GetInt(HighestLevelSetting)}";
    }

    /// <summary>Creates the next piece above the tower, and lets the player drop it.</summary>
    void SpawnNext()
    {
        var isPillar = currentPillars.Count < PillarsPerFloor;
        var prefab = isPillar ? pillarPrefab : platformPrefab;
        var looks = isPillar ? Props.Pillars : Props.Platforms;
        var x = isPillar ? Random.Range(-3f, 3) : 0;
        var piece = prefab.Instantiate(Node, new(x, FloorHeight * (CurrentLevel + 1), 0));
        piece.SetPicture(looks[CurrentLevel % looks.Length]);
        if (isPillar) IgnoreCurrentPillars(piece);
        objectController.SetControlledObject(piece);
    }

    /// <summary>Lets a pillar overlap the other pillar of its floor.</summary>
    void IgnoreCurrentPillars(Node pillar)
    {
        var collider = pillar.Get<Collider>()!;
        foreach (var other in currentPillars) collider.Ignore(other.Get<Collider>()!);
    }

    /// <summary>Adds the dropped piece to the tower, and continues with the next one.</summary>
    void PlaceCurrentObject(Node piece)
    {
        var isPillar = currentPillars.Count < PillarsPerFloor;
        if (isPillar)
        {
            currentPillars.Add(piece);
            HidePalePillarBehind(piece);
        }
        else
        {
            foreach (var pillar in currentPillars) AddTenant(pillar);
            currentPillars.Clear();
            FinishFloor();
            Run(RewardFloor(platform: piece));
        }
        After(stabilityCheckDelay, SpawnNext);
    }

    void HidePalePillarBehind(Node pillar)
    {
        foreach (var palePillar in palePillars)
        {
            var distance = MathF.Abs(palePillar.Position2D.X - pillar.Position2D.X);
            if (distance < PillarWidth) palePillar.Hide();
        }
    }

    /// <summary>Shows an animal in the window of a pillar.</summary>
    void AddTenant(Node pillar)
    {
        var tenant = pillar.AddChild("Tenant").At(Props.Window.X, Props.Window.Y);
        tenant.AddPicture(Random.Pick(Props.Tenants), 0.74f).Order = 2;
        tenant.UniformScale = 0;
        tenant.LocalAngle = -6;
        tenant.TurnTo(6, 0.6f).Ease(Ease.InOut).PingPong().Repeat();
        tenant.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0.8f, 1.2f));
    }

    void FinishFloor()
    {
        CurrentLevel++;
        FixLowerFloors();
        foreach (var palePillar in palePillars) palePillar.Hide();
        SaveBest(HighestLevelSetting, CurrentLevel);
        ShowLevels();
        currentLevelText.PunchScale();
        Sound.Play(Sounds.LevelUp);
        cameraController.LookAt(FloorHeight * CurrentLevel);
    }

    void FixLowerFloors()
    {
        var fixedFloors = Math.Max(0, CurrentLevel - LooseFloors);
        var fixedPieces = Node.Children.Take(fixedFloors * PiecesPerFloor);
        foreach (var piece in fixedPieces) piece.Get<Body2D>()!.Type = BodyType.Kinematic;
    }

    /// <summary>
    /// Rewards the new floor as soon as its platform lies still. If it falls instead, the round ends, which stops this coroutine.
    /// </summary>
    IEnumerator<Wait> RewardFloor(Node platform)
    {
        var level = CurrentLevel;
        yield return Wait.Seconds(stabilityCheckDelay);
        while (physicsChecker.IsTipping(platform)) yield return Wait.NextFrame;
        scoreManager.CheckAchievements(level);
        if (Props.Rewards.TryGetValue(level, out var rareAnimal)) AddRareAnimal(platform, rareAnimal);
    }

    /// <summary>Puts an animal on a platform, where it fills the space between the next two pillars.</summary>
    static void AddRareAnimal(Node platform, Art look)
    {
        const float size = 1.7f;
        const float platformTopY = 0.4f;
        const float centerAboveFeet = size * 0.45f; // less than half, because emojis have an empty margin at the bottom
        var animal = platform.AddChild("Rare animal").At(0, platformTopY + centerAboveFeet);
        animal.AddPicture(look, size);
        animal.UniformScale = 0;
        animal.GrowTo(1);
    }

    protected override void OnUpdate()
    {
        if (IsPlaying && physicsChecker.FindUnstable(Node) is { } unstablePiece) EndGame(unstablePiece);
    }

    void EndGame(Node unstablePiece)
    {
        // FinishFloor has saved the record, if there is one.
        WinIfRecordElseLose(gameOverPanel, after: CollapseSeconds, closeUpOf: unstablePiece, closeUpSize: new(700, 450));
        finalScoreText.Text = $"你建造了 {CurrentLevel} 层楼！";
        scoreManager.UpdateScore(CurrentLevel); // adds this round to the statistics
        objectController.ReleaseControl();
        cameraController.LookAt(unstablePiece.Position2D.Y);
        physicsChecker.PlayCollapseEffect(Node, unstablePiece);
    }
}
