namespace Whale.TapGames.TowerStacking;

/// <summary>Hands out one piece after another: two pillars and a platform make a floor. All of them are below its node.</summary>
public sealed class BaGameManager : Component
{
    const string HighestLevelSetting = "HighestLevel";
    const float FloorHeight = 3.5f;
    const int PillarsPerFloor = 2;

    /// <summary>Units a second.</summary>
    const float SlowestSlide = 1.8f, QuickestSlide = 4, QuickerByFloor = 0.15f;

    /// <summary>Seconds in which the tower is seen to fall before the panel covers it.</summary>
    const float Farewell = 2;

    public Template pillarPrefab, platformPrefab;
    public BaUIManager uiManager;
    public BaObjectController objectController;
    public BaPhysicsChecker physicsChecker;
    public BaCameraController cameraController;

    /// <summary>Seconds from one piece to the next, in which it falls and comes to rest.</summary>
    public float stabilityCheckDelay = 1.4f;

    readonly List<Node> currentPillars = [];

    public GameState CurrentState { get; private set; }
    public int CurrentLevel { get; private set; }

    protected override void OnStart()
    {
        uiManager.startButton.OnClick(StartNewGame);
        uiManager.restartButton.OnClick(StartNewGame);
    }

    void StartNewGame()
    {
        ClearAllBuildingObjects();
        (CurrentState, CurrentLevel) = (GameState.Playing, 0);
        cameraController.ResetCamera();
        uiManager.ShowGameUI(back: ShowMenu);
        uiManager.UpdateLevelText(0, Settings.GetInt(HighestLevelSetting));
        SpawnNext();
    }

    void ShowMenu()
    {
        ClearAllBuildingObjects();
        CurrentState = GameState.Menu;
        cameraController.ResetCamera();
        uiManager.menuPanel.Open();
    }

    void ClearAllBuildingObjects()
    {
        CancelAll();
        objectController.ReleaseControl();
        foreach (var piece in Node.Children) piece.Destroy();
        currentPillars.Clear();
    }

    void SpawnNext()
    {
        var isPillar = currentPillars.Count < PillarsPerFloor;
        var looks = isPillar ? Props.Pillars : Props.Platforms;
        var x = isPillar ? Random.Range(-3f, 3) : 0;
        var piece = (isPillar ? pillarPrefab : platformPrefab).Make(Node, new(x, FloorHeight * (CurrentLevel + 1), 0));
        piece.SetPicture(looks[CurrentLevel % looks.Length]);
        if (isPillar)
            foreach (var pillar in currentPillars) piece.Get<Collider>()!.Ignore(pillar.Get<Collider>()!);
        objectController.SetControlledObject(piece, PlaceCurrentObject, speed: MathF.Min(SlowestSlide + CurrentLevel * QuickerByFloor, QuickestSlide));
    }

    /// <summary>A floor counts as soon as its platform is on its way.</summary>
    void PlaceCurrentObject(Node piece)
    {
        if (currentPillars.Count < PillarsPerFloor) currentPillars.Add(piece);
        else
        {
            currentPillars.Clear();
            FinishFloor();
        }
        After(stabilityCheckDelay, SpawnNext);
    }

    void FinishFloor()
    {
        CurrentLevel++;
        if (CurrentLevel > Settings.GetInt(HighestLevelSetting))
        {
            Settings.Set(HighestLevelSetting, CurrentLevel);
            Settings.Save();
        }
        uiManager.UpdateLevelText(CurrentLevel, Settings.GetInt(HighestLevelSetting));
        cameraController.LookAt(FloorHeight * CurrentLevel);
    }

    protected override void OnUpdate()
    {
        if (CurrentState == GameState.Playing && physicsChecker.FindUnstable(Node) is { } unstable) EndGame(unstable);
    }

    void EndGame(Node unstable)
    {
        CurrentState = GameState.GameOver;
        CancelAll();
        objectController.ReleaseControl();
        cameraController.LookAt(unstable.Position2D.Y);
        physicsChecker.PlayCollapseEffect(Node, unstable);
        After(Farewell, () => uiManager.ShowGameOverUI(CurrentLevel, back: ShowMenu));
    }
}
