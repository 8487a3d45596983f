namespace Whale.Runners.BridgeRunner;

/// <summary>Leads through a run: a tap stops the next sliding plank, and who steps beside the bridge falls.</summary>
public sealed class jxqGameManager : Component
{
    const float SecondsToFall = 1.1f;

    public Bridge bridge;
    public jxqPlayerController playerController;
    public jxqUIManager uIManager;
    public Seascape seascape;

    /// <summary>How far beside the line a plank may be stopped and still jump into its place.</summary>
    public float minDeviation = 0.6f;

    public GameState GameState { get; private set; }

    protected override void OnStart()
    {
        uIManager.startButton.OnClick(StartGame);
        uIManager.againButton.OnClick(StartGame);
        playerController.PlayerDie.Add(GameOver);
        Prepare();
    }

    /// <summary>A new bridge, and the first page.</summary>
    public void Prepare()
    {
        LayAnew();
        GameState = GameState.Prepare;
        uIManager.startPanel.Open();
    }

    void StartGame()
    {
        if (GameState != GameState.Prepare) LayAnew();
        GameState = GameState.Playing;
        uIManager.gamePanel.Open(back: Prepare);
        playerController.isRunning = true;
    }

    void LayAnew()
    {
        Cancel(ShowGameOverUI);
        ScoreManager.Instance!.Reset();
        seascape.IsWinter = Random.Chance(0.5f);
        bridge.Lay(seascape.IsWinter);
        playerController.ResetPlayer();
    }

    void GameOver()
    {
        GameState = GameState.GameOver;
        After(SecondsToFall, ShowGameOverUI);
    }

    void ShowGameOverUI() => uIManager.overPanel.Open(back: Prepare);

    protected override void OnUpdate()
    {
        if (GameState != GameState.Playing || !(Input.WasPointerPressed || Input.WasPressed(Key.Space))) return;
        var plane = bridge.NextMovingPlane;
        if (!plane)
        {
            Sound.Play(Sounds.Tick);
            return;
        }
        if (MathF.Abs(plane.Deviation) > minDeviation)
        {
            plane.Stop(isPerfect: false);
            Sound.Play(Sounds.Place);
            return;
        }
        plane.Stop(isPerfect: true);
        bridge.CreateGold(plane);
        ScoreManager.Instance!.AddScore(2);
        Sound.Play(Sounds.Right);
        Burst.At(bridge.Node, plane.Node.Position, BurstLook.Stars, Theme.Yellow, 6);
    }
}
